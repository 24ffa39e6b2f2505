import type { Routes } from '../frame/call'
import { mic } from '../frame/replies'
import { signedIn } from '../frame/rights'

export const routes: Routes = {
  '/app/apiv1/message/center/unReadCount': (call) => {
    signedIn(call)
    call.need('userId')
    return mic(3)
  },
}
