/*
 * Accepts feedback on two routes that differ in required fields and reply shape; the text isn't
 * kept.
 */
import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'

export const routes: Routes = {
  'api/v1/feedback/save': (call) => {
    call.need('siteId', 'content')
    return backend()
  },
  'api/v1/feedback/post': (call) => {
    call.need('content')
    return { ret: 0, desc: 'Success' }
  },
}
