import type { Routes } from '../frame/call'

export const routes: Routes = {
  /** The relay that signs for the administrator. */
  '/v4/profile/portrait_set': (call) =>
    call.text('From_Account')
      ? { ActionStatus: 'OK', ErrorCode: 0 }
      : { ActionStatus: 'FAIL', ErrorCode: 40003 },
}
