/*
 * Pages through the members of the user's own branch and derives their roles. The small predicates
 * decide on administrator, secretary and self, and `tagsOf` builds the visible tags from them, so
 * a role is judged in one place.
 */
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { isSet } from '@/core/flags'
import { getPartyMemberInfo } from '@/core/records'
import { rowsOf } from '@/core/replies'
import { useBranchMembers } from '@/subjects/members/list'
import type { BranchMemberItem } from '@/subjects/members/records'
import { ADMINISTRATOR } from './constants'

export const isAdministrator = (member?: { RoleIdentity?: string }) =>
  member?.RoleIdentity === ADMINISTRATOR.RoleIdentity

export const isSelf = ({ PartyMemberGUID }: BranchMemberItem) =>
  getPartyMemberInfo()?.PartyMemberGUID === PartyMemberGUID

export const isSecretary = ({ IsSecretary }: BranchMemberItem) => isSet(IsSecretary)

/** The members of the user's own branch, without those who aren't `listed`. */
export function useMemberList(PageSize: number, listed: (member: BranchMemberItem) => boolean = () => true) {
  const getMembers = useBranchMembers(getPartyMemberInfo()?.OrganizCode ?? '')

  return usePagedList(
    async (PageIndex) => {
      const answer = unlessRefused(await getMembers(PageSize, PageIndex))
      if (!answer.ok) return answer
      const rows = rowsOf(answer.body)
      // Both flags are judged by the rows received, before `listed` filters them. If a page of 20
      // arrives full and none is kept, `rows` is empty but `ends` stays false and `full` true, so
      // the list isn't mistaken for finished.
      return { rows: rows.filter(listed), ends: !rows.length, full: rows.length >= PageSize }
    },
    { keepsRows: true },
  )
}

/** A member's roles as tags. Secretaries get no tag for also administering the branch. */
export function tagsOf(member: BranchMemberItem) {
  const tags: { text: string; look?: string }[] = []
  if (isSecretary(member)) tags.push({ text: '支部书记' })
  else if (isAdministrator(member)) tags.push({ text: '支部管理员', look: 'tag-blue' })
  // These two add to the tag above and to each other: a secretary who also collects dues gets two
  // tags.
  if (isSet(member.IsFlow)) tags.push({ text: '流动党员', look: 'tag-green' })
  if (isSet(member.Tollkeeper)) tags.push({ text: '党费归集员', look: 'tag-orange' })
  return tags
}
