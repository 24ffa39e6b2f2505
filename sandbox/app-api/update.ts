import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'

export const routes: Routes = {
  /** The installed app is always the newest: a test that wants an offer sets this reply. */
  'api/v1/app/checkUpdate': () => backend(null),
}
