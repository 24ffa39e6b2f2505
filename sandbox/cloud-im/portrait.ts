import type { Routes } from '../frame/call'

export const routes: Routes = {
  '/v4/profile/portrait_set': (call) =>
    call.text('usersig') ? { ActionStatus: 'OK', ErrorCode: 0 } : { ActionStatus: 'FAIL', ErrorCode: 70001 },
}
