import { mayHaveToken } from '@/core/ownServices'
import { settings } from '@/core/settings'
import { isWebAddress } from '@/runtime/address'
import { LDDY_QRCODE_PR } from '@/subjects/owner/memberId'
import { SHYK_QRCODE_PR, SHYK_QR_FLAG } from '@/subjects/meetings/constants'

/** What a scanned text asks for. */
export type Scanned =
  /** A sign-in to the branch's management pages, which are open in a browser. */
  | { kind: 'console' }
  | { kind: 'meeting'; Guid: string }
  | { kind: 'olderMeeting'; NoticeGuid: string }
  /** The electronic ID of a member of another branch. */
  | { kind: 'member'; IdCard: string; UserGuid: string }
  | { kind: 'other' }

const CONSOLE_CODE = /^([^?#]+)\?qrguid=(.*)/s
const CONSOLE = /\/userloginqrcode\.ashx$/

/**
 * Reads the QR code of the management pages: the address that takes the user's token, and the id of this sign-in.
 * Undefined for any other text. Anybody can make a QR code, so only this path is accepted.
 */
export function readConsoleCode(text: string) {
  const [, address = '', qrguid = ''] = CONSOLE_CODE.exec(text) ?? []
  return mayHaveToken(address, CONSOLE) ? { address, qrguid } : undefined
}

export function readScanned(text: string): Scanned {
  if (isWebAddress(text)) {
    if (readConsoleCode(text)) return { kind: 'console' }
    if (text.includes(settings().hosts.QRCODE_PR_BF + SHYK_QR_FLAG))
      return { kind: 'meeting', Guid: text.split('=')[1] ?? '' }
  } else {
    const [, NoticeGuid] = halves(text, SHYK_QRCODE_PR)
    if (NoticeGuid !== undefined) return { kind: 'olderMeeting', NoticeGuid }
    const [, member] = halves(text, LDDY_QRCODE_PR)
    if (member !== undefined) {
      const [IdCard, UserGuid] = halves(member, '$@')
      // Older codes have no identity number. The service is asked all the same: it gives the reason for its refusal.
      return UserGuid === undefined
        ? { kind: 'member', IdCard: '', UserGuid: '' }
        : { kind: 'member', IdCard, UserGuid }
    }
  }
  return { kind: 'other' }
}

/** Splits a text at the first `mark`. The second part is undefined when there is none. */
function halves(text: string, mark: string): [before: string, after?: string] {
  const place = text.indexOf(mark)
  return place < 0 ? [text] : [text.slice(0, place), text.slice(place + mark.length)]
}
