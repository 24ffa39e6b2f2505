/** Stands between the scanned address and the meeting's GUID in a sign-in code. */
export const SHYK_QR_FLAG = '?shykrandom='
/** Begins the oldest sign-in codes; the meeting's GUID follows. */
export const SHYK_QRCODE_PR = 'SHYKQRCODEPR*&'

// Kinds of items at the older notice service
export const OPTYPE_METTINGS = 'moru_meetings'
export const OPTYPE_MESSAGE = 'moru_message'
export const OPTYPE_ACTIVITY = 'moru_activity'
