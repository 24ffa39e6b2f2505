/*
 * Provides the two switches for a member's roles, administrator and fee collector. Each returns
 * the `run` of an action that takes the member and the wanted state, sends the request and, on
 * success, updates the same member object that was passed in. Callers must therefore hand over the
 * row itself, not a copy, if the list is to show the change.
 */
import { type Question, useAction } from '@/components/action'
import { MAY_HAVE_ARRIVED } from '@/core/messages'
import { succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useCardInfo } from '@/subjects/cards/accounts'
import { CARD_TYPE_GJK } from '@/subjects/cards/constants'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { BranchMemberItem } from '@/subjects/members/records'
import { ADMINISTRATOR, SETTING } from './constants'
import { isSelf } from './memberList'

const BUSY = '服务器繁忙，请稍后在试...'
const GIVING_UP: Question = [
  '放弃后您将不能再管理本支部，但其他管理员可以恢复您的权限。如果没有其他管理员，本支部下一位打开应用的党员（也可能是您）会自动成为管理员。确定放弃管理员权限吗？',
  '提示',
]

// The switches of a member's roles. Each changes the `member` when the service has agreed.

export function useAdministratorSwitch() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SET_ADMINISTRATOR_API } = useMemberEndpoints()

  return useAction({
    // Only giving up one's own rights needs a confirmation; granting them, or taking them from
    // somebody else, goes ahead at once.
    confirm: (member, on) => (!on && isSelf(member) ? GIVING_UP : undefined),
    waiting: SETTING,
    // `DataTypeID` is inverted against `on`: 0 grants the role and 1 withdraws it.
    // `useCollectorSwitch` does the same.
    send: ({ PartyMemberGUID, OrganizID }: BranchMemberItem, on: boolean) =>
      getWrapped(SET_ADMINISTRATOR_API, {
        Token,
        PartyMemberGUID,
        RoleIdentify: ADMINISTRATOR.RoleIdentity,
        OrganizID,
        DataTypeID: on ? 0 : 1,
      }),
    done(_, member, on) {
      // Switching off clears both role fields, so that nothing of the old role stays on the row.
      Object.assign(member, on ? ADMINISTRATOR : { RoleIdentity: '', RoleID: 0 })
      win.toast('设置成功')
    },
    // The text is kept when the service replied, or when the request may have arrived, because
    // then the change may have taken effect and a plain failure message would mislead.
    failed: (text, reply) => win.toast(reply || text === MAY_HAVE_ARRIVED ? text : '设置管理员失败！'),
  }).run
}

export function useCollectorSwitch() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { SET_CASHIER_API } = useMemberEndpoints()
  const cardInfo = useCardInfo()

  return useAction({
    waiting: SETTING,
    async send(
      { PartyMemberGUID, TrueName, OrganizCode, OrganizName, IDCard }: BranchMemberItem,
      on: boolean,
    ) {
      // The card is looked up for switching off as well as on. A successful reply means that a
      // card is still bound, which blocks both.
      const card = await cardInfo(CARD_TYPE_GJK, OrganizCode)
      if (!card.ok) return void win.toast(BUSY)
      if (succeeded(card.body)) return void win.toast('设置归集员需要原归集员先解绑归集卡!')
      return getWrapped(SET_CASHIER_API, {
        Token,
        PartyMemberGUID,
        PartyMemberName: TrueName,
        OrganizCode,
        OrganizName,
        IDCard,
        DataTypeID: on ? 0 : 1,
      })
    },
    done(_, member, on) {
      // The record holds a number, so true becomes 1 and false becomes 0.
      member.Tollkeeper = Number(on)
      win.toast('设置成功')
    },
    failed: (text, reply) => win.toast(reply || text === MAY_HAVE_ARRIVED ? text : BUSY),
  }).run
}
