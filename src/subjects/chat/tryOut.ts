/*
 * Builds the chat server's two requests from the member's record and the loaded branch members,
 * and keeps the name of the last one with its answer as text. The members are loaded once at the
 * start and again on demand. `createGroup` takes the list as it is at that moment, so before the
 * first load succeeds the team has no members besides its owner.
 */
import { ref, shallowRef } from 'vue'
import { failureText } from '@/core/messages'
import { getPartyMemberInfo } from '@/core/records'
import { succeeded } from '@/core/replies'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { BranchMember } from '@/subjects/members/records'
import { useChatEndpoints } from './endpoints'
import { listMembers, team } from './setUp'

/** Sends the chat server's requests by hand and shows what it answers. */
export function useChatTryOut() {
  const win = useWindow()
  const memberEndpoints = useMemberEndpoints()
  const { CREATE_TEAMS, IM_LOGIN } = useChatEndpoints()
  const member = getPartyMemberInfo()
  const members = shallowRef<BranchMember[]>([])
  const last = ref({ request: '', answer: '' })

  async function getPartymemberList() {
    win.wait()
    const answer = await listMembers(win, memberEndpoints)
    // Ends the wait before the checks, because both failures below return early.
    win.doneWaiting()
    if (!answer.ok) return win.toast(failureText())
    if (!succeeded(answer.body)) return win.toast('获取党组成员信息失败！')
    members.value = answer.body.EntityListT ?? []
  }

  async function send(request: string, address: Address, fields: object) {
    const json = { token: settings().tokens.COMMON_TOKEN, ...fields }
    const answer = await win.request(address, { json, again: false })
    // Tokens aren't shown on the screen.
    const shown = JSON.stringify(answer.ok ? answer.body : answer.reason, (name, value) =>
      name === 'token' ? '***' : value,
    )
    // A failed request shows its reason in place of a body. The replacer runs at every depth, so a
    // nested `token` is masked too.
    last.value = { request, answer: shown }
  }

  // Without a member's record nothing is sent, here and in `login`.
  const createGroup = () =>
    member && send('createTeams', CREATE_TEAMS, { teamEntityList: [team(member, members.value)] })
  const login = () =>
    member && send('login', IM_LOGIN, { uuid: member.PartyMemberGUID, name: member.TrueName })

  void getPartymemberList()
  return { member, members, last, getPartymemberList, createGroup, login }
}
