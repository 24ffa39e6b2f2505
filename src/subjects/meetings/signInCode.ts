import { useServices } from '@/core/services'
import { settings } from '@/core/settings'

/** Not the marker of the older codes, which the scanner would take apart itself. */
const SHYK_QR_FLAG = '?NoDecode&1004&'

/** The text of the code by which people sign in; the platform's handler reads it. A theme day's `kind` is "&2". */
export const useSignInText = (guid: string, kind: '' | '&2' = '') =>
  `${settings().hosts.QRCODE_PR_BF}${SHYK_QR_FLAG}${guid}&${encodeURIComponent(useServices().bases.GUDO_API_URL)}${kind}`
