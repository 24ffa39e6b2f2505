/*
 * Gathers what the group's home page shows: the organisation's profile and a block for each of
 * three news columns. Whether the viewer belongs to the group is settled once at setup and decides
 * if anything is requested at all. The blocks share the query builder of the column pages, and
 * `refresh` reloads the profile and the blocks' rows together.
 */
import { useDetail, useRows } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import type { IconName } from '@/components/icons'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyer, isVqParty } from '@/core/roles'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { useGates } from '@/subjects/account/gates'
import { _IDENTIFER_JCCL, _IDENTIFER_TPGJ } from '@/subjects/branchNews/constants'
import { useBranchNewsEndpoints } from '@/subjects/branchNews/endpoints'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { type Column, REFORM, column, useColumnQuery } from './columns'

/** The overview and three columns. Only the group's own members get more than the headings. */
export function useGroupHome() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { PARTY_BRANCH_GET } = useMemberEndpoints()
  const { SJ_NEWS_LISTS_URL } = useBranchNewsEndpoints()
  const query = useColumnQuery()
  // Both roles are required. As this is a constant, a change of role shows up only when the page
  // is set up again.
  const belongs = isPartyer() && isVqParty()
  const { signedIn } = useGates()

  const profile = useDetail(async () => {
    if (!belongs) return { placeholder: '' }
    // Hides the outer `query` within this function; the blocks below use the outer one.
    const query = { Token, OrganizCode: settings().PERMISSION_ORG_CODE }
    const answer = unlessRefused(await win.request(PARTY_BRANCH_GET, { method: 'POST', query }))
    if (!answer.ok) return answer
    // A record without an `OrgCode` counts as no profile and gives the same empty placeholder that
    // outsiders get.
    const item = entityOf(answer.body)
    return item?.OrgCode ? { item } : { placeholder: '' }
  })

  // By default a block opens the common list page and hands it the column. The poverty column
  // passes an `open` of its own, since it has a separate index page.
  const block = (
    shown: Column,
    icon: IconName,
    open = () => win.open('party/poverty/poverty_list', shown),
  ) => ({
    ...shown,
    icon,
    // The gate comes first, so without a sign-in no page opens. The rows are a preview: the first
    // page, two items long. For outsiders `rows` is undefined and no request is made.
    openAll: () => signedIn() && open(),
    rows: belongs ? useRows(() => postJson(SJ_NEWS_LISTS_URL, query(shown, 2, 1)), '') : undefined,
  })

  const blocks = [
    block(REFORM, 'chart'),
    block(column('脱贫攻坚', _IDENTIFER_TPGJ), 'heart', () => win.open('party/poverty/poverty_list_index')),
    block(column('基层畅联', _IDENTIFER_JCCL), 'users'),
  ]

  return {
    profile: profile.item,
    profileState: profile.state,
    openTree: () => signedIn() && win.open('party/party_v2/group_profile/group_profile_main'),
    blocks,
    // Blocks without rows yield undefined, which `Promise.all` accepts as already settled.
    refresh: () => Promise.all([profile.refresh(), ...blocks.map(({ rows }) => rows?.refresh())]),
  }
}
