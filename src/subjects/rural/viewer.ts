import type { FailedPage } from '@/components/failure'
import { getRUTZUserEntity, getSystemUrlEntityList, getUserEntity } from '@/core/records'
import { UNKNOWN_CALLER, codeOf, isAnswered } from '@/core/replies'
import { CLERK_ROLE, getPartyRoleId, getRUTZRole } from '@/core/roles'
import { isIOS, phone } from '@/runtime/phone'
import { perWindow, useWindow } from '@/runtime/window'
import { renewPlatformUser } from '@/subjects/account/platformUser'
import { getTel } from './texts'

const SHORTEST_NUMBER = 7

/** What the user may see and do in the markets, as it was when the page opened. */
export const useViewer = perWindow(() => {
  const win = useWindow()
  const isGuest = getRUTZRole() === 0 && getPartyRoleId() === 0
  const isClerk = getRUTZRole() === CLERK_ROLE
  return {
    isClerk,
    shownPhone: (number?: string) => getTel(number, isGuest),

    /** Whether the user may publish. If not, a message says so. */
    mayPublish() {
      if (!isClerk) win.toast('没有权限！')
      return isClerk
    },

    async callphone(number: string) {
      if (number.length < SHORTEST_NUMBER) return
      if (isGuest) return win.toast('登录后才能拨打此号码!')
      // iPhones ask for confirmation themselves.
      if (isIOS() || (await win.confirm(`是否拨打 ${number} ？`, '提示', '拨打'))) phone.dial(number)
    },
  }
})

/**
 * The identifier under which a user publishes: the service platform's own, if it has one for them. What goes out under
 * another may be missing from "我的发布" for good. `ok` is false while the platform doesn't answer.
 */
export function usePublisherId() {
  const win = useWindow()
  const stored = () => getRUTZUserEntity()?.GUID
  const known = () => stored() ?? getUserEntity()?.EntityT.Guid ?? ''

  return async (): Promise<({ ok: true } | FailedPage) & { userId: string }> => {
    if (!stored() && getRUTZRole() >= CLERK_ROLE && getSystemUrlEntityList()?.rutzapiurl) {
      const answer = await renewPlatformUser(win)
      if (!isAnswered(answer) || codeOf(answer) === UNKNOWN_CALLER)
        return { ok: false, status: codeOf(answer), userId: known() }
    }
    return { ok: true, userId: known() }
  }
}

/** In whose name a post is published. */
export const usePublisher = perWindow(() => {
  const user = getUserEntity()?.EntityT
  return {
    name: user?.TrueName ?? '',
    phone: user?.Mobile ?? '',
    regionCode: getSystemUrlEntityList()?.RegionID,
  }
})
