import { at } from '@/runtime/address'
import { changes } from '@/runtime/changes'
import { type Answer, type RequestOptions, request } from '@/runtime/request'
import { type PartyMemberInfo, type UserEntity, getUserEntity, savePartyMemberInfo } from '@/core/records'
import { type StateReply, entityOf } from '@/core/replies'
import { PARTY_MEMBER } from './endpoints'

/**
 * Fetches the signed-in member's record from the party-branch service that the user's record names.
 * Undefined when it names none. `wrapped` asks in the wrapped style in place of a POST.
 */
export async function fetchOwnRecord(
  user?: UserEntity,
  options: Pick<RequestOptions, 'wrapped' | 'asGiven'> = {},
): Promise<Answer<StateReply<PartyMemberInfo>> | undefined> {
  const base = user?.EntityT.SystemUrlEntityList?.[0]?.gudoapiurl
  if (!base || !user.Token) return undefined
  const fields = { Token: user.Token }
  const asked = options.wrapped ? { query: fields } : { json: fields }
  return request(at<StateReply<PartyMemberInfo>>(base, PARTY_MEMBER), { ...asked, ...options, again: true })
}

/**
 * Updates the stored member record, unless the request fails, and hands its answer on. Finishes even if the calling
 * window has closed.
 */
export async function updatePartyInfo(wrapped?: boolean): ReturnType<typeof fetchOwnRecord> {
  const user = getUserEntity()
  const before = changes()
  const answer = await fetchOwnRecord(user, { wrapped })
  // The user may just have changed the record.
  if (changes() !== before) return updatePartyInfo(wrapped)
  const record = answer?.ok ? entityOf(answer.body) : undefined
  // An empty record would take away the member's roles and hide what they have to pay.
  if (!record?.PartyMemberGUID) return answer
  // Somebody else may have signed in meanwhile.
  if (getUserEntity()?.EntityT.Guid === user?.EntityT.Guid) savePartyMemberInfo(record)
  return answer
}
