/** A member's electronic ID as a QR text: this prefix, the identity number, "$@" and the user's GUID. */
export const LDDY_QRCODE_PR = 'LDDYQRCODEPR*&'

export const NO_CONSENT = '请阅读并同意相关隐私政策'

/** What a code from an SMS is asked for. */
export type CodeOperation =
  'LOGININGVERCODE' | 'FORGOTPASSWORD' | 'MODIFYPASSWORD' | 'MODIFYMOBILE' | 'REGEDISED'
