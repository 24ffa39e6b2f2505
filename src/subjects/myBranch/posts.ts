/*
 * Describes the posts of a branch as data, so that one page can serve them all. `holds` recognises
 * the present holder, and `heldBy` gives the branch fields that a new holder changes. The two must
 * agree: once the result of `heldBy` is merged into the branch, `holds` has to be true for that
 * member.
 */
import type { OwnEvent } from '@/runtime/events'
import type { BranchEntity, BranchMemberItem } from '@/subjects/members/records'
import { showContactsType, showFilterType, showcollectType } from './events'

/** A post of the branch that one member holds. */
export interface Post {
  title: string
  /** How the hint calls the post; without it there is no hint. */
  name?: string
  event: OwnEvent<void>
  unchanged: string
  question: (member: string) => [text: string, title: string]
  holds: (member: BranchMemberItem, branch: BranchEntity) => boolean
  /** What changes in the branch's record when the member gets the post. */
  heldBy: (member: BranchMemberItem) => Partial<BranchEntity>
}

export const SECRETARY: Post = {
  title: '支部书记设置',
  name: '支部书记',
  event: showFilterType,
  unchanged: '请选择新的支部书记后再提交！',
  question: (member) => [`确定要设置${member}为支部书记吗？`, '设置支部书记'],
  holds: (member, branch) => member.PartyMemberGUID === branch.SecretaryGuid,
  heldBy: (member) => ({ SecretaryGuid: member.PartyMemberGUID, Secretary: member.TrueName }),
}

export const COLLECTOR: Post = {
  title: '党费归集员设置',
  name: '党费归集员',
  event: showcollectType,
  unchanged: '请选择新的归集员后再提交！',
  question: (member) => [`确定要设置${member}为支部党费归集员吗？`, '设置党费归集员'],
  holds: (member, branch) => member.PartyMemberGUID === branch.TollkeeperGuid,
  heldBy: (member) => ({ TollkeeperGuid: member.PartyMemberGUID, Tollkeeper: member.TrueName }),
}

const CONTACT: Post = {
  title: '联系人设置',
  event: showContactsType,
  unchanged: '请选择新的支部联系人后再提交！',
  question: (member) => [`确定要设置${member}为支部联系人吗？`, '设置支部联系人'],
  // The contact is recognised by phone, not by GUID. Without the first test, a member with no
  // number would match a branch with no number, as undefined equals undefined.
  holds: (member, branch) => !!member.Mobile && member.Mobile === branch.ContactsNumber,
  heldBy: (member) => ({ Contacts: member.TrueName, ContactsNumber: member.Mobile }),
}

/**
 * Any other opener, or none, gets the contact post.
 */
export const postOf = (openerId?: string) =>
  openerId === 'secretary_name' ? SECRETARY : openerId === 'summarize_name' ? COLLECTOR : CONTACT
