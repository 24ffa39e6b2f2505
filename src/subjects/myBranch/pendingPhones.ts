import { listed } from '@/core/replies'
import { userSecrets } from '@/core/userSecrets'
import type { PhoneCheck } from '@/subjects/members/records'

/** An SMS check of a phone that another account holds. It never has the code: the service alone knows that. */
export interface PendingPhoneVerification extends Omit<PhoneCheck, 'Activation' | 'ValidateToken'> {
  /** The key: a member's present phone, or that of a new member. */
  Mobile: string
  /** Where the code goes. */
  NewMobile: string
  ValidateMobileToken?: string
  /** There once a code has been sent. */
  ValidateCodeToken?: string
}

export const NEW_MEMBER = 0
export const PHONE_CHANGE = 1
export type CaseKind = typeof NEW_MEMBER | typeof PHONE_CHANGE

// The names sound like each other's; stored cases depend on them as they are.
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
