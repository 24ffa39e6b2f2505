/** A member's electronic ID as a QR text: this prefix, the identity number, "$@" and the user's GUID. */
export const LDDY_QRCODE_PR = 'LDDYQRCODEPR*&'
