/*
 * Loads a wish with its receivers and its progress reports, and runs the user's actions on them.
 * `useWish` also works out whether the user published or received the wish; after receiving or
 * fulfilling it loads both wish and receivers again. `useDynamics` puts the completion before the
 * posted reports and loads them anew when the wish becomes fulfilled. If it is given the same
 * reactive wish, the flag that `fulfil` sets is enough to start that.
 */
import { computed, ref, watch } from 'vue'
import { useAction } from '@/components/action'
import { useDetail, useRows } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { DELETION } from '@/core/dialogs'
import { getPartyMemberInfo } from '@/core/records'
import { entityOf, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { useServices } from '@/core/services'
import { phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useWishEndpoints } from './endpoints'
import type { MicroWish, WishDynamic } from './records'
import { isFulfilled } from './rules'

/**
 * The reports are requested with exactly this page; the receivers replace `PageIndex` to go on to
 * later pages.
 */
const FIRST_PAGE = { PageIndex: 1, PageSize: 50 }

/**
 * The first test matters when both sides are missing: undefined equals undefined, and an unknown
 * author would otherwise pass for the user.
 */
const isMe = (guid?: string) => !!guid && guid === getPartyMemberInfo()?.PartyMemberGUID

export function useWish(MicroGuid?: string) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { LOGIN_TOKEN: Token = '' } = useServices()
  const api = useWishEndpoints()

  const detail = useDetail(async () => {
    const answer = unlessRefused(await getWrapped(api.GET_WXY_DETAIL_API, { Token, MicroGuid }))
    if (!answer.ok) return answer
    const item = entityOf(answer.body)
    // An entity without `MicroGuid` doesn't count as a wish, so no item is handed on.
    return item?.MicroGuid ? { item } : {}
  })
  const wish = detail.item

  /** All of them: whoever isn't in the list can't report on the wish. */
  async function askReceivers() {
    // `PageIndex` stands after the spread, or the 1 in `FIRST_PAGE` would win and each request
    // would fetch the first page.
    const ask = (PageIndex: number) =>
      getWrapped(api.GET_WXY_DETAIL_PERSION_API, { Token, MicroGuid, ...FIRST_PAGE, PageIndex })
    const first = await ask(1)
    if (!first.ok) return first
    const EntityListT = rowsOf(first.body)
    // A full page means there may be another. With 120 receivers the pages bring 50, 50 and 20
    // rows, and the third ends the loop. With exactly 50, a second request finds nothing new and
    // ends it.
    for (let page = EntityListT, index = 2; page.length === FIRST_PAGE.PageSize; index++) {
      const answer = await ask(index)
      // One failed page fails the whole load: a partial list could lack the user, who would then
      // not count as a receiver.
      if (!answer.ok) return answer
      const known = EntityListT.map(({ PartyMemberGUID }) => PartyMemberGUID)
      // Rows already known are dropped before the page is counted, so a server that repeats its
      // last page can't keep the loop running.
      page = rowsOf(answer.body).filter((one) => !known.includes(one.PartyMemberGUID))
      EntityListT.push(...page)
    }
    // Keeps the shape of the first reply but with the joined rows, so `useRows` can treat it as a
    // single answer.
    return { ...first, body: { ...first.body, EntityListT } }
  }
  const people = useRows(askReceivers, '还没有人领取')

  const initData = () => void Promise.all([detail.refresh(), people.refresh()])

  const isPostSelf = computed(() => isMe(wish.value?.AddUserGuid))
  // Remembered here, because the list of receivers loads later.
  const justReceived = ref(false)
  const isContainSelf = computed(
    () => justReceived.value || !!people.item.value?.some((one) => isMe(one.PartyMemberGUID)),
  )

  const receive = useAction({
    waiting: '正在提交,请稍等',
    send: () => postJson(api.POST_WXY_GET_API, { Token, MicroGuid }),
    done() {
      win.toast('领取成功')
      justReceived.value = true
      initData()
    },
  })

  const fulfil = useAction({
    waiting: '正在提交,请稍等',
    // The wish isn't needed for sending; it is a parameter so that `done` receives it, too.
    send: (_shown: MicroWish) => postJson(api.POST_WXY_COMPLETE_API, { Token, MicroGuid }),
    done(_reply, shown) {
      // Marks the shown wish at once, without waiting for the reload that follows.
      shown.IsFinished = 1
      initData()
    },
  })

  const remove = useAction({
    confirm: DELETION,
    waiting: '删除中...',
    send: () => getWrapped(api.DEL_WXY_API, { Token, MicroGuid }),
    done() {
      win.toast('删除成功')
      win.close()
    },
  })

  const call = ({ ContactNumber }: MicroWish) =>
    ContactNumber ? phone.dial(ContactNumber) : win.toast('无法获取联系人电话')

  return {
    wish,
    state: detail.state,
    receivers: people.item,
    receiversState: people.state,
    isPostSelf,
    isContainSelf,
    receive: receive.run,
    fulfil: fulfil.run,
    remove: remove.run,
    call,
  }
}

const FULFILLED = '心愿达成'

/** The progress reports of a wish, after the report of its completion if there is one. */
export function useDynamics(wish: () => MicroWish) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token = '' } = useServices()
  const api = useWishEndpoints()
  // Read once at setup, so `wish` must already return a loaded wish, and a later change to another
  // wish isn't followed.
  const { MicroGuid } = wish()

  // Gives an empty list for an open wish, a failed request or a missing entry, so that the posted
  // reports still appear. A `CompleteContent` of '谢谢' becomes '心愿达成谢谢'; without one, the heading
  // stands alone.
  async function completion() {
    if (!isFulfilled(wish())) return []
    const answer = await getWrapped(api.GET_WXY_DETAIL_COMPLETE_API, { Token, MicroGuid, DataType: 0 })
    const entry = answer.ok && entityOf(answer.body)
    if (!entry) return []
    return [{ ...entry, TopicName: FULFILLED, DynamicContent: FULFILLED + (entry.CompleteContent ?? '') }]
  }

  const {
    item: dynamics,
    state,
    refresh,
  } = useDetail<(WishDynamic & { canDelete?: boolean })[]>(async () => {
    const answer = unlessRefused(
      await getWrapped(api.GET_WXY_DETAIL_COMMENT_LIST_API, { Token, MicroGuid, ...FIRST_PAGE }),
    )
    if (!answer.ok) return answer
    // Authors may delete their own reports, party admins all of the posted ones. The completion
    // gets no `canDelete`.
    const posted = rowsOf(answer.body).map((one) => ({
      ...one,
      canDelete: isMe(one.AddUserGuid) || isPartyAdmin(),
    }))
    const item = [...(await completion()), ...posted]
    return item.length ? { item } : { placeholder: '' }
  })
  watch(() => isFulfilled(wish()), refresh)

  const remove = useAction({
    waiting: '删除中...',
    send: (Guid: string) => getWrapped(api.DEL_WXY_DYNAMIC_API, { Token, Guid }),
    done(_reply, Guid) {
      // Entries without `canDelete` stay whatever their `Guid`, which keeps the completion in the
      // list even if it shares one with the deleted report.
      dynamics.value = dynamics.value?.filter((one) => !one.canDelete || one.Guid !== Guid)
      win.toast('删除成功')
    },
  })

  return { dynamics, state, remove: remove.run }
}
