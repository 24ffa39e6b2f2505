// Columns of the online classroom

export const TWO_STUDIES_COLUMN = 322
/** Videos that members must watch */
export const REQUIRED_COLUMN = 325
/** Compulsory courseware and the 3+X videos */
export const VIDEO_COLUMN_ID = `${TWO_STUDIES_COLUMN},${REQUIRED_COLUMN}`
/** The group company's lecture hall */
export const VQ_VIDEO_COLUMN_ID = '329'

/** The courseware service's column of required courseware */
export const MIC_VIDEO_COLUMN_ID = 288

/** Storage key of the row that was tapped, for the page that it opens. */
export const VIDEO_INFO = 'videoinfo'
