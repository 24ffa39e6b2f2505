/*
 * Keeps the choice of a post's new holder and submits it. The post's event passes the chosen row
 * and the branch to `handOn`, which refuses the present holder, asks for confirmation and sends
 * the request that suits the post. After a success, the fields from `post.heldBy` go to `saved`,
 * so the request and the local record are built from the same source.
 */
import { computed, shallowRef } from 'vue'
import { useAction } from '@/components/action'
import { failureText } from '@/core/messages'
import { type StateReply, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useCardInfo } from '@/subjects/cards/accounts'
import { CARD_TYPE_GJK } from '@/subjects/cards/constants'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { BranchEntity, BranchMemberItem } from '@/subjects/members/records'
import { useBranchSetter } from './branchRecord'
import { SETTING } from './constants'
import { useMemberList } from './memberList'
import { COLLECTOR, type Post, SECRETARY } from './posts'

/** Lets the user give a post of the branch to another member. The post's event submits the choice. */
export function usePostChoice(post: Post) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SET_ORG_SECRETARY_API, SET_ORG_CONTACTSOR_API, SET_CASHIER_NEW_API } = useMemberEndpoints()
  const cardInfo = useCardInfo()
  const { branch, state, saved } = useBranchSetter()
  const list = useMemberList(20)

  // Empty until the user picks somebody. Until then `chosen` is the present holder, provided that
  // their row is loaded.
  const picked = shallowRef<BranchMemberItem>()
  /** When the list loads again it drops what is far out of sight, but the choice stays. */
  const chosen = computed(
    () =>
      list.rows.find((row) =>
        picked.value
          ? row.PartyMemberGUID === picked.value.PartyMemberGUID
          : branch.value && post.holds(row, branch.value),
      ) ?? picked.value,
  )

  // The outgoing secretary is read from the branch and sent as `OlderSecretaryGuid`, since
  // `heldBy` fills `SecretaryGuid` with the new one.
  const setSecretary = (row: BranchMemberItem, { OrgCode, SecretaryGuid }: BranchEntity) =>
    postJson(SET_ORG_SECRETARY_API, {
      Token,
      OrgCode,
      OlderSecretaryGuid: SecretaryGuid,
      ...post.heldBy(row),
    })

  const setContacts = (row: BranchMemberItem, { OrgCode }: BranchEntity) =>
    postJson(SET_ORG_CONTACTSOR_API, { Token, OrgCode, OrganizTypeCode: '', ...post.heldBy(row) })

  // A successful card reply means that a collection card is still bound, and the present collector
  // must unbind it first. Both early exits have already told the user why and return undefined
  // instead of an answer.
  async function setCashier(row: BranchMemberItem, { OrgCode, OrgName, Tollkeeper }: BranchEntity) {
    const card = await cardInfo(CARD_TYPE_GJK, OrgCode)
    if (!card.ok) return void win.toast(failureText())
    if (succeeded(card.body))
      return void win.alert(`设置新的归集员，需要${Tollkeeper ?? ''}先解绑归集卡后才能操作!`, '提示')
    return getWrapped(SET_CASHIER_NEW_API, {
      Token,
      PartyMemberGUID: row.PartyMemberGUID,
      PartyMemberName: row.TrueName,
      OrganizCode: OrgCode,
      OrganizName: OrgName,
      IDCard: row.IDCard,
    })
  }

  // The sender is picked by identity, so `post` must be one of the constants themselves: a copy of
  // `SECRETARY` would be sent as a contact.
  const handOn = useAction<StateReply, [BranchMemberItem, BranchEntity]>({
    checks: (row, record) => [[post.holds(row, record), post.unchanged]],
    confirm: (...[row]) => post.question(row.TrueName),
    waiting: SETTING,
    send: post === SECRETARY ? setSecretary : post === COLLECTOR ? setCashier : setContacts,
    done: (_, row) => saved(post.heldBy(row)),
  })

  // With no pick and the present holder not among the loaded rows, `chosen` is undefined and the
  // user is asked to choose.
  win.on(post.event, () => {
    if (chosen.value?.PartyMemberGUID && branch.value) void handOn.run(chosen.value, branch.value)
    else void win.alert('请选择党员后再设置！', '提示')
  })

  return { branch, state, list, picked, chosen }
}
