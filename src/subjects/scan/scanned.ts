import { isOwnService } from '@/core/ownServices'
import { settings } from '@/core/settings'
import { isWebAddress } from '@/runtime/address'
import { LDDY_QRCODE_PR } from '@/subjects/owner/memberId'
import { SHYK_QRCODE_PR, SHYK_QR_FLAG } from '@/subjects/meetings/constants'

/** What a scanned text asks for. */
export type Scanned =
  /** The branch's management pages in a browser want to know who sits before them. */
  | { kind: 'console' }
  | { kind: 'meeting'; Guid: string }
  | { kind: 'olderMeeting'; NoticeGuid: string }
  /** A member of another branch shows who they are. */
  | { kind: 'member'; IdCard: string; UserGuid: string }
  | { kind: 'other' }

const CONSOLE_CODE = /^([^?#]+\/userloginqrcode\.ashx)\?qrguid=(.*)/s

/**
 * Where the management pages wait for the user's token, and the number of the one that asked; nothing for another text.
 * Anybody can draw a code: on any other path, or with fields of its own, it would act in the name of who scans it.
 */
export function readConsoleCode(text: string) {
  const [, address = '', qrguid = ''] = CONSOLE_CODE.exec(text) ?? []
  return isOwnService(address) ? { address, qrguid } : undefined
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
      // An older code holds no identity number; the service tells what it thinks of that.
      return UserGuid === undefined
        ? { kind: 'member', IdCard: '', UserGuid: '' }
        : { kind: 'member', IdCard, UserGuid }
    }
  }
  return { kind: 'other' }
}

/** What stands before and after the first mark; nothing after it when there is no mark. */
function halves(text: string, mark: string): [before: string, after?: string] {
  const place = text.indexOf(mark)
  return place < 0 ? [text] : [text.slice(0, place), text.slice(place + mark.length)]
}
