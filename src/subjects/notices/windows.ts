import { PARTY_HOME } from '@/core/partyHome'
import { readBases } from '@/core/services'
import { settings } from '@/core/settings'
import type { PageWindow } from '@/runtime/window'
import { TOPICS } from './constants'
import { deleteNotice } from './events'
import type { NoticeMessage } from './records'

const TRANSFER = '/party/move_party_member/approve_party_member.html'

/** An outside page can't read a window's extras: it finds them in its address. */
function openSite(win: PageWindow, base: string, path: string, extras: Record<string, string>) {
  if (base)
    win.open('public/webview', { mytitle: '', myurl: `${base}${path}?${new URLSearchParams(extras)}` })
}

/** Opens what a message is about. */
export function openMessage(win: PageWindow, { MessageId, ForeignId, Classification }: NoticeMessage) {
  const guid = ForeignId ?? ''
  switch (Classification?.[0]?.Type) {
    case 'shyk':
      return win.open('kivo/party/shyk/shyk_detail', { guid, noticeGuid: MessageId, isMyshyk: false })
    case 'ztdr':
      return win.open('party/ztdr/ztdr_detail', { guid, noticeGuid: MessageId, resource: win.id })
    case 'lddy_sq':
      return openSite(win, readBases().MORU_WAP_URL, TRANSFER, { guid, noticeType: '1002' })
    case 'lddy_js':
      return openSite(win, readBases().MORU_WAP_URL, TRANSFER, { guid, noticeType: '1003' })
    case 'gljzzshh':
      return openSite(win, settings().outside.JWGLJ_WAP_URL, '/party_life/meeting_detail.html', {
        meetingId: guid,
      })
    default:
      return win.open('party/party_v2/notice/noticeDetail', { messageId: MessageId })
  }
}

/** A message of any kind may lie in any tab. */
export function tellDeleted(win: PageWindow, messageId: string) {
  for (const { id } of TOPICS) win.fire(id, deleteNotice, messageId)
}

/** Makes the new and the older party home update their unread counts. */
export function tellUnread(win: PageWindow) {
  for (const home of [PARTY_HOME, 'party_index_content']) win.fire(home, 'refreshUnReadData')
}
