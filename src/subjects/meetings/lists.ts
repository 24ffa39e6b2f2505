import { reactive, ref } from 'vue'
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { type StateReply, rowsOf } from '@/core/replies'
import type { Address } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { useLike } from './actions'
import { deleteRefreshData, leaveOrBqRefreshData, numUpdate, updateNum, updateTotal } from './events'
import type { ShykMeeting, ShykMeetingTotals } from './records'
import { relayTo } from './relay'
import { useMeetingRequests } from './requests'
import { addNumbers } from './rules'
import { openRequest } from './windows'

export type MeetingList = ReturnType<typeof useMeetingList>

/** A tab's list of meetings. Changes go to the page with the tabs, which passes them on to all its lists. */
export function useMeetingList(
  address: Address<StateReply<ShykMeetingTotals | undefined, ShykMeeting>>,
  readFilters: () => object,
) {
  const win = useWindow()
  const { post } = useMeetingRequests()
  // A list that was opened on its own has no such page and does its work itself.
  const tabs = win.node.host?.id ?? win.id
  if (!win.node.host) relayTo(win, [win.id])

  const sysTime = ref(0)
  let filters = {}

  // Another filter, or a new meeting: both are seen from the top.
  const list = usePagedList(load, { fromTop: true })

  async function load(PageIndex: number) {
    if (PageIndex === 1) filters = readFilters()
    const asked = filters
    const answer = unlessRefused(await post(address, { ...asked, PageIndex, PageSize: 10 }))
    if (!answer.ok) return answer
    const { SystemTime, EntityT } = answer.body
    // The user may have chosen another filter meanwhile: its counts must stay.
    if (asked === filters && (PageIndex === 1 || EntityT)) {
      sysTime.value = Number(SystemTime) || sysTime.value
      win.fire(tabs, updateTotal, EntityT ?? {})
    }
    return { rows: rowsOf(answer.body) }
  }

  const rowsWith = (guid: string) => list.rows.filter(({ Guid }) => Guid === guid)
  win.on(numUpdate, (numbers) => rowsWith(numbers.guid).forEach((row) => addNumbers(row, numbers)))
  win.on(leaveOrBqRefreshData, ({ guid }) =>
    rowsWith(guid).forEach((row) => Object.assign(row, { IsSign: 1, SignIsAudit: 0 })),
  )
  win.on(deleteRefreshData, ({ guid }) => list.takeOut(({ Guid }) => Guid === guid))

  return reactive({
    list,
    tabs,
    sysTime,
    zan: useLike((numbers) => win.fire(tabs, updateNum, numbers), {
      waiting: '',
      failed: (text, reply) => reply && win.toast(text),
    }),
    toDetail: ({ Guid }: ShykMeeting) => win.open('kivo/party/shyk/shyk_detail', { guid: Guid }),
    ask: (form: 'leave' | 'sign_bq', { Guid }: ShykMeeting) => openRequest(win, form, Guid, tabs),
  })
}
