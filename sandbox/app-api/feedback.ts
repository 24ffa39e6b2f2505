import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'

export const routes: Routes = {
  'api/v1/feedback/save': (call) => {
    call.need('siteId', 'content')
    return backend()
  },
}
