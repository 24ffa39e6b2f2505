import { type RUTZUser, getSystemUrlEntityList, getUserEntity, saveRUTZUser } from '@/core/records'
import { type StateReply, succeeded } from '@/core/replies'
import { at } from '@/runtime/address'
import type { PageWindow } from '@/runtime/window'

/** Asks for the service platform's own record of its clerks and administrators, and stores it. */
export async function renewPlatformUser(win: PageWindow) {
  const base = getSystemUrlEntityList()?.rutzapiurl ?? ''
  const answer = await win.request(at<StateReply<RUTZUser>>(base, '/moru/get/user/id?format=json'), {
    wrapped: true,
    query: { Token: getUserEntity()?.Token ?? '' },
    again: true,
  })
  if (answer.ok && succeeded(answer.body)) saveRUTZUser(answer.body.EntityT)
  return answer
}
