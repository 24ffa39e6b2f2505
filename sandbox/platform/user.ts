/*
 * Tells the signed-in user's own id, name and mobile, with a guid derived from the id.
 */
import type { Routes } from '../frame/call'
import { one } from '../frame/replies'
import { signedIn } from '../frame/rights'
import { guid } from '../seed/identifiers'

export const routes: Routes = {
  '/moru/get/user/id': (call) => {
    const { id, name, mobile } = signedIn(call)
    return one({ GUID: guid(`platform user ${id}`), ID: id, TrueName: name, Mobile: mobile })
  },
}
