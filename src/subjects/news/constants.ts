// Class numbers of columns in the platform's news services

/** Vanguard headlines */
export const XFTT_CLASS_ID = 2152
/** Home topics */
export const ZT_HOME_CLASS_ID = 2176
/** Home notices */
export const TZ_HOME_CLASS_ID = 2177
/** Phone newspaper */
export const SJB_CLASS_ID = 196
/** Current affairs */
export const SS_CLASS_ID = 2257
/** Party building */
export const DJ_CLASS_ID = 2258
/** Commentary */
export const SP_CLASS_ID = 2259
/** Vanguard public welfare */
export const XFGY_CLASS_ID = 2282
/** Topic page of the 19th party congress */
export const BIG_NINETEEN_CLASS_ID = 2331

/** The `TemplateId` of rows whose picture is shown across the width. */
export const LARGE_PICTURE = 104
