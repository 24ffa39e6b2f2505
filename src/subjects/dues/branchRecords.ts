/*
 * Lists the branch's dues registrations page by page and lets the collector delete some of them.
 * The members are loaded beside the rows, because their paid-through months decide which rows
 * `canDelete` allows. A deletion therefore loads the members again as well as taking out the row.
 */
import { shallowRef } from 'vue'
import { useAction } from '@/components/action'
import { usePagedList } from '@/components/pagedList'
import { NO_DATAS } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyTollkeeper } from '@/core/roles'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { listPage } from '@/subjects/cards/lists'
import { useBranchMembers } from '@/subjects/members/list'
import { useDuesEndpoints } from './endpoints'
import { tellDuesChange } from './events'
import { formMonth } from './months'
import type { DuesMember, DuesRegistrationRecord } from './records'

/** The branch's registrations. The collector may delete those of a member's latest month. */
export function useBranchRecords() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { PARTY_PAYMENT_LIST_API, DELETE_PARTY_PAYMENT_API } = useDuesEndpoints()
  const getMembers = useBranchMembers()
  const isCollector = isPartyTollkeeper()
  // A shallow ref notices only a new array, so `loadMembers` replaces the value as a whole. If its
  // request fails, the earlier members stay.
  const members = shallowRef<Pick<DuesMember, 'TrueName' | 'WSJFEndTime'>[]>([])

  async function loadMembers() {
    const answer = await getMembers(50)
    if (answer.ok && succeeded(answer.body)) members.value = rowsOf(answer.body)
  }

  const list = usePagedList(async (PageIndex) => {
    // Awaited before the rows are fetched, so that `canDelete` has the members when the first page
    // appears. Later pages use the same members.
    if (PageIndex === 1) await loadMembers()
    const fields = { Token, DataTypeID: -1, StartTime: '', EndTime: '', PageSize: 15, PageIndex, KeyWord: '' }
    const page = listPage(await getWrapped(PARTY_PAYMENT_LIST_API, fields))
    return PageIndex === 1 && 'ends' in page ? { ...page, toast: NO_DATAS } : page
  })

  // Rows and members are matched by name. If a member has paid through May, the row ending in May
  // can be deleted, but the one ending in April only after May's is gone. A member without an end
  // month has no such limit.
  const canDelete = (row: DuesRegistrationRecord) =>
    isCollector &&
    members.value.some(
      ({ TrueName, WSJFEndTime }) =>
        TrueName === row.PartyMemberName &&
        (!WSJFEndTime || formMonth(WSJFEndTime) === formMonth(row.EndYearMonth)),
    )

  const remove = useAction({
    waiting: '删除中...',
    send: (row: DuesRegistrationRecord) => getWrapped(DELETE_PARTY_PAYMENT_API, { Token, ID: row.PaymentID }),
    done(_, { PaymentID }) {
      win.toast('删除成功')
      tellDuesChange(win)
      // The month before may be deleted now.
      return Promise.all([loadMembers(), list.takeOut((row) => row.PaymentID === PaymentID)])
    },
  })

  // The menu entry serves as the confirmation, since `remove` asks no question of its own.
  // `canDelete` isn't consulted here.
  const offerDeletion = (row: DuesRegistrationRecord) => win.menu({ 确认删除: () => remove.run(row) })

  return { list, canDelete, offerDeletion }
}
