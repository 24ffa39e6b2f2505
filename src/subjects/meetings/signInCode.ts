import { useServices } from '@/core/services'
import { settings } from '@/core/settings'

/**
 * Differs from the marker in older codes: the scanner reads those itself, and leaves these to the platform's
 * handler.
 */
const HANDLER_FLAG = '?NoDecode&1004&'

/** The text of the QR code for signing in. A theme day's `kind` is "&2". */
export const useSignInText = (guid: string, kind: '' | '&2' = '') =>
  `${settings().hosts.QRCODE_PR_BF}${HANDLER_FLAG}${guid}&${encodeURIComponent(useServices().bases.GUDO_API_URL)}${kind}`
