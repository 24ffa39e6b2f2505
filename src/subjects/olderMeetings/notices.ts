/*
 * Lists, loads and deletes meeting notices. The list and the removal hand their requests to the
 * shared list and action helpers. A single notice can be loaded in two ways: `useNoticeDetail`
 * combines three requests into one item, while `useNoticeContent` reads the address it is given
 * and starts over when `refreshMeeting` is fired.
 */
import { computed } from 'vue'
import { type Question, useAction } from '@/components/action'
import { sortFiles } from '@/components/article/files'
import { requiredItemOf, useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { pageOf, usePagedList } from '@/components/pagedList'
import { READING, contentAddress, mayHaveToken } from '@/core/ownServices'
import { type StateReply, entityOf, isRefusal, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { OPTYPE_METTINGS } from '@/subjects/meetings/constants'
import { useOlderMeetingEndpoints } from './endpoints'
import { refreshMeeting } from './events'
import type { LegacyMeetingNotice, SignedMember, UnsignedMember } from './records'
import { OR_CODE } from './windows'

/** The branch's notices. The pages name the field for the page number differently. */
export function useNoticeList(index: 'PageIndex' | 'pageIndex', pageSize = 10) {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: token } = useServices()
  const { PARTY_SHYKMEETING } = useOlderMeetingEndpoints()
  return usePagedList(async (page) => {
    // `[index]` becomes the key: with `pageIndex`, page 2 is sent as `pageIndex: 2`.
    const query = { format: 'json', token, Optype: OPTYPE_METTINGS, [index]: page, pageSize }
    return pageOf(await getWrapped(PARTY_SHYKMEETING, query), pageSize)
  })
}

/** Returns the function that deletes a notice. `removed` gets its `Guid`. */
export function useNoticeRemoval(removed: (Guid: string) => unknown, confirm?: Question) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: token } = useServices()
  const { PARTY_SHYKMEETING_DELETE } = useOlderMeetingEndpoints()
  return useAction({
    confirm,
    waiting: '删除中...',
    send: (NoticeGuid: string) => getWrapped(PARTY_SHYKMEETING_DELETE, { format: 'json', token, NoticeGuid }),
    done(_reply, Guid) {
      win.toast('删除成功')
      void removed(Guid)
    },
    // A refusal by the service gets a fixed text; other failures show the text that the action
    // supplies.
    failed: (text, refusal) => win.toast(refusal ? '删除失败，请稍后再试' : text),
  }).run
}

/** A notice with those who have and haven't signed in. If one of the two lists can't be loaded, it stays as it was. */
export function useNoticeDetail(NoticeGuid: string) {
  const { getWrapped } = useRequests()
  const query = { Token: useServices().LOGIN_TOKEN, NoticeGuid }
  const { meetingDetail, meetingSignin, meetingUnSignin } = useOlderMeetingEndpoints()
  // Kept outside the loader, so a reload that fails to get a list still shows the members of the
  // last good one. Both start empty.
  let signed: SignedMember[] = []
  let unsigned: UnsignedMember[] = []

  return useDetail(async () => {
    // The three requests run side by side, but the detail alone decides whether the load fails.
    const [detail, present, absent] = await Promise.all([
      getWrapped(meetingDetail, query).then(unlessRefused),
      getWrapped(meetingSignin, query),
      getWrapped(meetingUnSignin, query),
    ])
    if (!detail.ok) return detail
    // An answer can arrive and still be a refusal; its rows must not replace the list.
    if (present.ok && !isRefusal(present.body)) signed = rowsOf(present.body)
    if (absent.ok && !isRefusal(absent.body)) unsigned = rowsOf(absent.body)
    const notice = entityOf(detail.body)
    return { item: notice && { ...notice, SingInEntityList: signed, NoSingInEntityList: unsigned } }
  })
}

export interface ContentExtras {
  Guid: string
  ContentUrl: string
  NewsType?: string
  /** The signed-in user's unless given. */
  Token?: string
  /** 0 if the user hasn't signed in. */
  SignIn?: number | string
}

/** A notice for the oldest pages: it is loaded from its own address, and includes the attendance. */
export function useNoticeContent({ Guid, ContentUrl, NewsType, Token, SignIn }: ContentExtras) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const address = contentAddress<StateReply<LegacyMeetingNotice>>(ContentUrl)
  // A token is sent only to an address that `mayHaveToken` accepts for `READING`, as the address
  // is handed in by the caller. An empty `Token` counts as not given and falls back to the
  // signed-in user's.
  const reader = mayHaveToken(address, READING) ? Token || useServices().LOGIN_TOKEN : undefined
  const query = { Token: reader, NoticeGuid: Guid, NewsType }

  const { item, state, refresh, restart } = useDetail(async () =>
    requiredItemOf(await getWrapped(address, query)),
  )

  // Read when the code is opened, so the QR page gets the state from the last `refreshMeeting`
  // rather than the one this page was opened with.
  let signState = SignIn
  win.on(refreshMeeting, ({ signIn }) => {
    signState = signIn
    void restart()
  })

  return {
    item,
    state,
    refresh,
    body: computed(() => sortFiles(item.value?.NewsContent, item.value?.FileEntityList)),
    showCode: () => win.open(OR_CODE, { Guid, NewsTitle: item.value?.NewsTitle, SignIn: signState }),
  }
}
