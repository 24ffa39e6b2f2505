/*
 * Describes the four tabs of the points home and sends the requests that go out when that window
 * opens. One POST is sent for each entry of `CATEGORIES`, and a separate request fetches an urgent
 * notice, which may open as a popup. The popup goes away on `closeSystemAlert` or together with
 * the window that opened it.
 */
import type { HostedTab } from '@/components/tabHost'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { CATEGORIES } from './constants'
import { usePointsEndpoints } from './endpoints'
import { STANDARDS, closeSystemAlert } from './events'
import { standardQuery } from './standards'

/**
 * `as const` keeps the ids as literal types while `satisfies` still checks the shape of each tab.
 * The last id must stay equal to the constant by which events address that window.
 */
export const pointsTabs = [
  {
    label: '积分首页',
    icon: 'home',
    page: 'party/party_v2/score/pannel/pannel_index',
    id: 'pannel/pannel_index',
  },
  { label: '积分排行', icon: 'trophy', page: 'party/party_v2/score/rank/rank_index', id: 'rank/rank_index' },
  {
    label: '积分公示',
    icon: 'chart',
    page: 'party/party_v2/score/publish/publish_index',
    id: 'publish/publish_index',
  },
  {
    label: '积分标准',
    icon: 'document',
    page: 'party/party_v2/score/standard/standard_index',
    id: STANDARDS,
  },
] as const satisfies readonly (HostedTab & { label: string; icon: string })[]

const NOTICE = 'party/party_v2/score/score_alert_page'

/** Requests that the points home sends when it opens. Nothing waits for them, and failures aren't shown. */
export function useOpeningRequests() {
  const win = useWindow()
  const { LOGIN_TOKEN, COMMON_HEADER_GET: headers } = useServices()
  const { postJson } = useRequests()
  const { GET_SCORE_STANDARD_LIST_API, URGENT_NOTICE_API } = usePointsEndpoints()

  // As a POST, this query also makes the service create the branch's standard.
  CATEGORIES.forEach(
    (_, type) => void postJson(GET_SCORE_STANDARD_LIST_API, standardQuery(LOGIN_TOKEN, type)),
  )

  async function showNotice() {
    const form = { orgCode: settings().POINTS_NOTICE_ORG_CODE }
    const answer = await win.request(URGENT_NOTICE_API, { form, headers })
    const item = answer.ok && answer.body.StateInfo === 'ok' && entityOf(answer.body)
    // A failed answer, another `StateInfo` or a missing entity makes `item` falsy, and an entity
    // with an empty `Title` opens nothing either.
    if (item && item.Title) win.open(NOTICE, { item }, { popup: { clear: true } })
  }
  void showNotice()
  win.on(closeSystemAlert, () => win.close(NOTICE))
  // Without this the notice could outlast the window whose handler closes it.
  win.whenClosed(() => win.close(NOTICE))
}
