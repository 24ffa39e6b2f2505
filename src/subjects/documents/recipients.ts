import { failureText } from '@/core/messages'
import { rowsOf, succeeded } from '@/core/replies'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { useBranchMembers } from '@/subjects/members/list'
import type { BranchMember } from '@/subjects/members/records'

const RECIPIENTS = 'user_cache_menList'

const formateMemberInfo = (member: BranchMember) => ({
  OrganizID: member.OrganizID,
  OrganizCode: member.OrganizCode,
  OrganizName: member.OrganizName,
  Mobile: member.Mobile,
  MemberGUID: member.PartyMemberGUID,
  MemberName: member.TrueName,
})

export type DocumentRecipient = ReturnType<typeof formateMemberInfo>

/** The members to whom a document goes: the whole branch. The list of documents keeps them for the form. */
export function useRecipients() {
  const win = useWindow()
  const getMembers = useBranchMembers()

  async function getPartymemberList() {
    const answer = await getMembers(500)
    if (answer.ok && succeeded(answer.body)) return rowsOf(answer.body).map(formateMemberInfo)
    win.toast(answer.ok ? '获取党组成员信息失败！' : failureText())
    return []
  }

  return {
    async renew() {
      const recipients = await getPartymemberList()
      if (recipients.length) cache.set(RECIPIENTS, recipients)
    },
    /** As the branch is now; those that were kept only when it can't be asked. */
    async read() {
      const recipients = await getPartymemberList()
      return recipients.length ? recipients : (cache.get<DocumentRecipient[]>(RECIPIENTS) ?? [])
    },
  }
}
