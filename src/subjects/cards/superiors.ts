/*
 * Loads the organisations above the member's own and keeps one of them chosen. The first watcher
 * sets the choice whenever the list changes, and the second asks the service about the
 * organisation whenever the choice changes. A pick in `choose` only sets `chosen`, so it is
 * checked in the same way as the first default.
 */
import { ref, watch } from 'vue'
import { useDetail } from '@/components/detail'
import { getPartyMemberInfo } from '@/core/records'
import { type Coded, ifAny, listed, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { at } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { useCardEndpoints } from './endpoints'
import type { SuperiorOrganisation } from './records'

const BUSY = '服务器繁忙，请稍候在试...'

/** The organisations that dues can be passed up to. The service is asked whether the chosen one has an account. */
export function useSuperiors() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { PARENT_COUNT_INFO_API } = useCardEndpoints()
  const { outside, tokens } = settings()
  const member = getPartyMemberInfo()
  const chosen = ref<SuperiorOrganisation>()

  const { item: superiors, state } = useDetail<SuperiorOrganisation[]>(async () => {
    const address = at<Coded & { OrganizEntityList?: SuperiorOrganisation[] }>(outside.SUPERIOR_LIST_URL, '')
    const answer = await getWrapped(address, {
      Token: tokens.SUPERIOR_LIST_TOKEN,
      UserUID: member?.PartyMemberGUID,
      OrgID: member?.OrganizID,
      DataType: 2,
    })
    if (!answer.ok) return { ok: false, toast: BUSY }
    const { OrganizEntityList: rows, StateInfo } = answer.body
    // A refusal keeps the service's own text and carries no `ok: false`, which marks only a
    // request that got no usable answer.
    if (!succeeded(answer.body)) return { toast: StateInfo }
    return { item: ifAny(listed(rows)) }
  })

  const inList = (code?: string) => superiors.value?.find(({ OrgCode }) => OrgCode === code)
  // A reloaded list holds new objects, so the earlier choice is found again by its code. With B
  // chosen, a list of A and B keeps B, while a list of A and C falls back to A. Without a list the
  // choice becomes undefined.
  watch(superiors, (all) => (chosen.value = inList(chosen.value?.OrgCode) ?? all?.[0]))
  watch(chosen, async (one) => {
    if (!one) return
    const answer = await getWrapped(PARENT_COUNT_INFO_API, {
      Token,
      OrganizID: member?.OrganizID,
      ParentID: one.ID,
    })
    // A failed check or a refusal only shows a message: the organisation stays chosen.
    if (!answer.ok) win.toast(BUSY)
    else if (!succeeded(answer.body)) win.toast(answer.body.StateInfo ?? '')
  })

  async function choose() {
    const options = superiors.value?.map(({ OrgName, OrgCode }) => ({ text: OrgName, value: OrgCode })) ?? []
    const option = await win.pick(options, chosen.value?.OrgCode)
    if (option) chosen.value = inList(option.value)
  }

  return { chosen, choose, state }
}
