import { type Found, useDetail } from '@/components/detail'
import type { FailedPage } from '@/components/failure'
import { getPartyMemberInfo } from '@/core/records'
import { entityOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { BranchEntity } from '@/subjects/members/records'
import { updateOrgInfo } from './events'
import { HUB } from './windows'

interface Source {
  /** The service finds the branch by the token alone. */
  byToken?: boolean
  /** Shows a refusal as a failure, with the service's reason, and not as "no content". */
  strict?: boolean
}

/** The settings of the user's own branch. */
export function useBranchRecord({ byToken, strict }: Source = {}) {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { PARTY_BRANCH_GET } = useMemberEndpoints()
  const OrganizCode = byToken ? undefined : (getPartyMemberInfo()?.OrganizCode ?? '')

  async function load(): Promise<Found<BranchEntity> | FailedPage> {
    const answer = await getWrapped(PARTY_BRANCH_GET, { Token, OrganizCode })
    if (!answer.ok) return answer
    const record = entityOf(answer.body)
    if (record?.OrgCode) return { item: record }
    if (!strict) return {}
    return { ok: false, toast: succeeded(answer.body) ? '' : answer.body.StateInfo }
  }
  const { item, ...rest } = useDetail(load)
  return { branch: item, load, ...rest }
}

/** A page that changes one setting of the branch as it is now. `saved` shows the change in the hub and leaves. */
export function useBranchSetter() {
  const win = useWindow()
  const { branch, state, load } = useBranchRecord({ strict: true })

  function saved(changes: Partial<BranchEntity>, toast = '设置成功') {
    win.toast(toast)
    win.fire(HUB, updateOrgInfo, { newBranchEntity: branch.value && { ...branch.value, ...changes } })
    win.leave()
  }
  return { branch, state, load, saved }
}

/** The introduction as one line of plain text. */
export const delHtmlTag = (markup?: string) => plainText(String(markup ?? '')).replace(/\s/g, '')
