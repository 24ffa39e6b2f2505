import { type Component, onMounted, shallowRef } from 'vue'
import { at } from '@/runtime/address'
import { keepAppOnPhone } from '@/runtime/install/offline'
import { fetchCode, loadAhead } from '@/runtime/pages'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { type DataReply, succeeded } from '@/core/replies'
import { CLERK_ROLE, COLUMN_STATUS, type ColumnStatus, getRUTZRole } from '@/core/roles'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { renewPlatformUser } from '@/subjects/account/platformUser'
import { HOME_SEEN } from './launch'

/** Pages whose code is loaded soon after the main screen, so that they open at once, as its tabs do. */
const NEXT = ['party/party_v3/party_index', 'home/morudetail/morudetail']

/** The main screen's own work. `laterWork` is set when it is time to draw that component. */
export function useMainScreen() {
  const win = useWindow()
  const { bases } = useServices()
  const { commonAjaxGet } = useRequests()
  const laterWork = shallowRef<Component>()

  /** A failure to load the code isn't shown. */
  async function startLaterWork() {
    const fetched = await fetchCode(() => import('./laterWork'))
    if (fetched.ok) laterWork.value = fetched.code.default
  }

  /** Fetches which modules are switched on: none, with an empty list. Without an answer the stored switches stay. */
  async function getColumnStatus() {
    const answer = await commonAjaxGet(
      at<DataReply<ColumnStatus[]>>(bases.APPAPI_URL, '/v5/app/get/module/list'),
      {},
    )
    if (!answer.ok || !succeeded(answer.body)) return
    const { Data: switches } = answer.body
    if (Array.isArray(switches)) cache.set(COLUMN_STATUS, switches)
  }

  onMounted(async () => {
    cache.set(HOME_SEEN, 1)
    keepAppOnPhone()
    if (getRUTZRole() >= CLERK_ROLE) void renewPlatformUser(win)
    win.after(1000, () => loadAhead(NEXT))
    await getColumnStatus()
    win.after(3000, startLaterWork)
  })

  return { laterWork }
}
