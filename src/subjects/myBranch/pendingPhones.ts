import { listed } from '@/core/replies'
import { userSecrets } from '@/core/userSecrets'
import type { PhoneCheck } from '@/subjects/members/records'

/** A phone that belongs to another account and is being verified by SMS. The code itself is never stored. */
export interface PendingPhoneVerification extends Omit<PhoneCheck, 'Activation' | 'ValidateToken'> {
  /** The key: a member's present phone, or that of a new member. */
  Mobile: string
  /** The phone that gets the code. */
  NewMobile: string
  ValidateMobileToken?: string
  /** Set when a code has been sent. */
  ValidateCodeToken?: string
}

export const NEW_MEMBER = 0
export const PHONE_CHANGE = 1
export type CaseKind = typeof NEW_MEMBER | typeof PHONE_CHANGE

// The two names look swapped, but verifications are already stored under them.
const keyOf = (kind: CaseKind) => (kind ? 'TAG_ADD_PARTYMEMBER' : 'TAG_PARTYMEMBER_CHECK_CODE')

export async function getCachePartyMemberList(kind: CaseKind) {
  const cases = await userSecrets.get<PendingPhoneVerification[]>(keyOf(kind))
  return listed(cases)
}

const without = async (phone: string, kind: CaseKind) =>
  (await getCachePartyMemberList(kind)).filter(({ Mobile }) => !phone || Mobile !== phone)

export async function saveCachePartyMember(pending: PendingPhoneVerification, kind: CaseKind) {
  await userSecrets.set(keyOf(kind), [...(await without(pending.Mobile, kind)), pending])
}

export const getCachePartyMemberByPhoneNumber = async (phone: string, kind: CaseKind) =>
  (await getCachePartyMemberList(kind)).findLast(({ Mobile }) => phone && Mobile === phone)

export async function removeCachePartyMemberByMobile(phone: string, kind: CaseKind) {
  await userSecrets.set(keyOf(kind), await without(phone, kind))
}
