import { type Component, onMounted, shallowRef } from 'vue'
import { at } from '@/runtime/address'
import { keepAppOnPhone } from '@/runtime/install/offline'
import { loadPage } from '@/runtime/pages'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { type RUTZUser, getSystemUrlEntityList, saveRUTZUser } from '@/core/records'
import { type DataReply, type StateReply, entityOf, succeeded } from '@/core/replies'
import { CLERK_ROLE, COLUMN_STATUS, type ColumnStatus, getRUTZRole } from '@/core/roles'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { HOME_SEEN } from './launch'
import { mainTabs } from './tabs'

/** Fetched once the main screen stands, so that the next taps show something at once. */
const NEXT = [...mainTabs.map(({ page }) => page), 'party/party_v3/party_index', 'home/morudetail/morudetail']

/** What the main screen sees to when it opens. Answers with its later work when it is time for it. */
export function useMainScreen() {
  const win = useWindow()
  const { bases, LOGIN_TOKEN } = useServices()
  const { commonAjaxGet } = useRequests()
  const laterWork = shallowRef<Component>()

  /** Silent, also when its code can't be fetched. */
  const startLaterWork = () =>
    void import('./laterWork').then(
      (code) => (laterWork.value = code.default),
      () => {},
    )

  /** One after the other: the screen goes on answering meanwhile. */
  async function fetchNext() {
    for (const page of NEXT) await loadPage(page).catch(() => {})
  }

  /** The service platform's own record of its clerks and administrators. */
  async function getRutzInfo(Token = '') {
    const base = getSystemUrlEntityList()?.rutzapiurl ?? ''
    const answer = await win.request(at<StateReply<RUTZUser>>(base, '/moru/get/user/id?format=json'), {
      wrapped: true,
      query: { Token },
    })
    if (answer.ok && succeeded(answer.body)) saveRUTZUser(answer.body.EntityT)
  }

  /** Which modules are switched on; without an answer the former switches hold. */
  async function getColumnStatus() {
    const answer = await commonAjaxGet(
      at<DataReply<ColumnStatus[]>>(bases.APPAPI_URL, '/v5/app/get/module/list'),
      {},
    )
    const switches = answer.ok && entityOf(answer.body)
    if (switches) cache.set(COLUMN_STATUS, switches)
  }

  onMounted(async () => {
    cache.set(HOME_SEEN, 1)
    keepAppOnPhone()
    if (getRUTZRole() >= CLERK_ROLE) void getRutzInfo(LOGIN_TOKEN)
    win.after(1000, fetchNext)
    await getColumnStatus()
    win.after(3000, startLaterWork)
  })

  return { laterWork }
}
