import { getPartyMemberInfo } from '@/core/records'
import { isPartyAdmin } from '@/core/roles'
import { type ZtdrActivity, isArchived, isSummary } from './records'

/** The `resource` of pages that the platform's website has opened. */
export const FROM_OUTSIDE = 'wap'

/** How a page was reached. */
export interface Way {
  /** From the theme days of a floating member. */
  flowTag?: boolean
  resource?: string
  /** Whether the theme day belongs to the user's branch, for pages that don't have its record. */
  sameOrg?: boolean
}

/** Which controls a page offers, depending on the user and on how they got there. `now` is the service's time. */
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
    // The next two are also offered for other branches' theme days: the service decides.
    signInCode: organises && notice && !(now > Number(day.EndTime)),
    writeSummary: organises && notice && open && (Number(day.StartTime) < now || status === 2),
    /** Entering and revoking a late sign-in or leave for others. */
    signForOthers: organises && sameOrg,
  }
}
