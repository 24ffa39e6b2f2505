import {
  type PartyMemberInfo,
  getPartyMemberInfo,
  getSystemUrlEntityList,
  getUserEntity,
  saveIMUser,
} from '@/core/records'
import { entityOf, succeeded } from '@/core/replies'
import { hasMemberRole, isModuleOn } from '@/core/roles'
import type { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import type { PageWindow } from '@/runtime/window'
import type { useMemberEndpoints } from '@/subjects/members/endpoints'
import { updatePartyInfo } from '@/subjects/members/ownRecord'
import type { BranchMember } from '@/subjects/members/records'
import type { useChatEndpoints } from './endpoints'
import { saveYtxGroupInfo } from './records'

type Endpoints = ReturnType<typeof useMemberEndpoints> & ReturnType<typeof useChatEndpoints>
type Headers = ReturnType<typeof useServices>['COMMON_HEADER_POST']

/** Nothing is asked again within the same opening of the app: a group could be made twice. */
const ONCE = { again: false }

/** Read for each request: the sign-in at launch may have replaced the token that the window opened with. */
const userToken = () => getUserEntity()?.Token

/** Sets up the member's chats with the branch, and an administrator if the branch has none. Shows no messages. */
export async function setUpChat(win: PageWindow, endpoints: Endpoints, headers: Headers) {
  const member = getPartyMemberInfo()
  if (!member) return
  if (isModuleOn('1')) void setUpWebChat(win, endpoints, member)
  await fetchGroup(win, endpoints, headers, member)
  // The member's record may have changed while the group was fetched.
  await ensureAdministrator(win, endpoints, getPartyMemberInfo())
}

async function setUpWebChat(win: PageWindow, endpoints: Endpoints, member: PartyMemberInfo) {
  const token = settings().tokens.COMMON_TOKEN
  if (hasMemberRole() && member.OrganizGUID) {
    const answer = await listMembers(win, endpoints)
    if (answer.ok && succeeded(answer.body)) {
      const teamEntityList = [team(member, answer.body.EntityListT ?? [])]
      return void win.request(endpoints.CREATE_TEAMS, { json: { token, teamEntityList }, ...ONCE })
    }
  }
  const answer = await win.request(endpoints.IM_LOGIN, {
    json: { token, uuid: member.PartyMemberGUID, name: member.TrueName },
    ...ONCE,
  })
  if (answer.ok) saveIMUser(answer.body)
}

/** The first fifty members of the branch: a chat group can't have more. */
export function listMembers(
  win: PageWindow,
  { PARTYMEBER_LIST_API }: Pick<Endpoints, 'PARTYMEBER_LIST_API'>,
) {
  const query = { Token: userToken(), Type: 0, OrganizCode: '', KeyWord: '', PageSize: 50, PageIndex: 1 }
  return win.request(PARTYMEBER_LIST_API, { wrapped: true, query })
}

export const team = (owner: PartyMemberInfo, members: BranchMember[]) => ({
  teamUuid: owner.OrganizGUID,
  // The chat server refuses the party's full name in a group's name.
  teamName: owner.OrganizName.replaceAll('中国共产党', '中共'),
  ownerUuid: owner.PartyMemberGUID,
  ownerName: owner.TrueName,
  ownerPhoneNum: owner.Mobile,
  memberEntityList: members
    .filter(({ PartyMemberGUID }) => PartyMemberGUID !== owner.PartyMemberGUID)
    .map(({ PartyMemberGUID, TrueName, Mobile }) => ({
      memberUuid: PartyMemberGUID,
      memberName: TrueName,
      phoneNumber: Mobile,
    })),
})

async function fetchGroup(
  win: PageWindow,
  { GET_GROUP }: Endpoints,
  headers: Headers,
  member: PartyMemberInfo,
) {
  const answer = await win.request(GET_GROUP, {
    ...ONCE,
    headers,
    json: {
      GudoApi: getSystemUrlEntityList()?.gudoapiurl ?? '',
      LoginToken: userToken() ?? '',
      OrgCode: member.OrganizCode || '',
      OrgName: member.OrganizName || '',
      PartyUserGuid: member.PartyMemberGUID,
      PartyUserPhone: member.Mobile,
      OrganizGuid: member.OrganizGloabId || '',
    },
  })
  const group = answer.ok && entityOf(answer.body)?.[0]
  if (group) saveYtxGroupInfo(group)
}

/** Makes the signed-in member the administrator of a branch that has none, unless the service refuses. */
async function ensureAdministrator(
  win: PageWindow,
  { CHECK_PARTY_MANAGER_INFO, SET_ADMINISTRATOR_API }: Endpoints,
  member?: PartyMemberInfo,
) {
  const Token = userToken()
  if (!Token || !member) return
  const check = await win.request(CHECK_PARTY_MANAGER_INFO, {
    wrapped: true,
    query: { Token, DataType: 'manager' },
    ...ONCE,
  })
  if (!check.ok || !succeeded(check.body) || !(Number(check.body.TotalCount ?? NaN) <= 0)) return
  const { PartyMemberGUID, OrganizID } = member
  const query = { Token, PartyMemberGUID, RoleIdentify: 'partymgr', OrganizID, DataTypeID: 0 }
  const answer = await win.request(SET_ADMINISTRATOR_API, { wrapped: true, query, ...ONCE })
  if (answer.ok && succeeded(answer.body)) await updatePartyInfo()
}
