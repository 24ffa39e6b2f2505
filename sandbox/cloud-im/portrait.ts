import type { Routes } from '../frame/call'

export const routes: Routes = {
  /** Stands in for the relay that signs the app's requests as the chat's administrator. */
  '/v4/profile/portrait_set': (call) =>
    call.text('From_Account')
      ? { ActionStatus: 'OK', ErrorCode: 0 }
      : { ActionStatus: 'FAIL', ErrorCode: 40003 },
}
