// Columns of the platform's news services, by class number

/** Books and the book ranking */
export const WSY_BOOK_CLASS_ID = 2209
/** Books column in use */
export const WSY_BOOK_NEWS = 2281
/** Journals */
export const WSY_JOURNAL_CLASS_ID = 1245
/** Micro party lessons: vanguard classroom */
export const WDK_XFKT_CLASS_ID = 2296
/** Micro party lessons: two studies */
export const WDK_LXYZ_CLASS_ID = 2297
/** Micro party lessons: 19th congress study material */
export const WDK_SJD_CLASS_ID = 2344
/** Micro party lessons: party-affairs knowledge */
export const WDK_DWZS_CLASS_ID = 1927
