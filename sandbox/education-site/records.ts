/*
 * Acknowledges a playing record whose three fields are filled in, and stores nothing.
 */
import type { Routes } from '../frame/call'

export const routes: Routes = {
  '/saveRecord': (call) => {
    call.need('addUserGuid', 'programId', 'playTime')
    return { code: 200 }
  },
}
