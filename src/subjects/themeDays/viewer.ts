import { getPartyMemberInfo } from '@/core/records'
import { isPartyAdmin } from '@/core/roles'
import { type ZtdrActivity, isArchived, isSummary } from './records'

/** Marks a page that the platform's web side has opened. */
export const FROM_OUTSIDE = 'wap'

/** How a page was reached. */
export interface Way {
  /** From the theme days of a floating member. */
  flowTag?: boolean
  resource?: string
  /** For pages that know no more of their theme day than whose it is. */
  sameOrg?: boolean
}

/** Every control that depends on who looks, and how they came. `now` is the service's time. */
export function controlsFor(way: Way, day?: ZtdrActivity, now = NaN) {
  const isAdmin = way.resource !== FROM_OUTSIDE && isPartyAdmin()
  const own = getPartyMemberInfo()?.OrganizGloabId
  const sameOrg = way.sameOrg ?? (!!own && day?.OrganizGloabId === own)
  const organises = isAdmin && !way.flowTag
  const summary = !!day && isSummary(day)
  const notice = !!day && !summary
  const open = !!day && !isArchived(day)
  const status = Number(day?.ActiveStatus)
  return {
    isAdmin,
    sameOrg,
    publish: organises,
    edit: isAdmin && sameOrg && open && (summary || status === 1),
    remove: isAdmin && sameOrg,
    likeAndShare: summary && !way.flowTag,
    // These two also for another branch's theme day: the service decides.
    signInCode: organises && notice && !(now > Number(day.EndTime)),
    writeSummary: organises && notice && open && (Number(day.StartTime) < now || status === 2),
    /** Late sign-in and leave for others, and taking them back. */
    signForOthers: organises && sameOrg,
  }
}
