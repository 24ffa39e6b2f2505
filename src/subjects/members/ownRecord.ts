import { at } from '@/runtime/address'
import { type Answer, request } from '@/runtime/request'
import { type PartyMemberInfo, type UserEntity, getUserEntity, savePartyMemberInfo } from '@/core/records'
import { type StateReply, entityOf } from '@/core/replies'
import { PARTY_MEMBER } from './endpoints'

/**
 * The member's own record, from the party-branch address in the user's record. Nothing when it names none.
 * It is posted for, or asked for in the wrapped style.
 */
export async function fetchOwnRecord(
  user?: UserEntity,
  wrapped = false,
): Promise<Answer<StateReply<PartyMemberInfo>> | undefined> {
  const base = user?.EntityT.SystemUrlEntityList?.[0]?.gudoapiurl
  if (!base || !user.Token) return undefined
  const fields = { Token: user.Token }
  const asked = wrapped ? { query: fields, wrapped } : { json: fields }
  return request(at<StateReply<PartyMemberInfo>>(base, PARTY_MEMBER), asked)
}

/** Brings the stored member record up to date; a failure leaves it as it was. Ends its work without a window. */
export async function updatePartyInfo(wrapped?: boolean) {
  const user = getUserEntity()
  const answer = await fetchOwnRecord(user, wrapped)
  const record = answer?.ok ? entityOf(answer.body) : undefined
  // A hollow record would take the member's roles away, and hide their open payments.
  if (!record?.PartyMemberGUID) return
  // Somebody else may have signed in meanwhile.
  if (getUserEntity()?.Token === user?.Token) savePartyMemberInfo(record)
}
