/*
 * Fetches one page of a section's articles and reduces the answer to its rows or a failure. Token
 * and region are read once, when the composable is set up.
 */
import { unlessRefused } from '@/components/failure'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useEducationEndpoints } from './endpoints'

/** 两学一做专题, 学党章党规, 学系列讲话 */
export type TwoStudiesSection = 'lxyzzt' | 'xdzdg' | 'xxljh'

/** A page of a section of the two studies. */
export function useTwoStudies() {
  const { getWrapped } = useRequests()
  const { lxyzListURL } = useEducationEndpoints()
  const { tokens, PROVINCE_REGION_ID: Regionid } = settings()

  return async function obtainLxyz(Identity: TwoStudiesSection, PageSize: number, PageIndex = 1) {
    const query = { Token: tokens.token, Regionid, Identity, PageSize, PageIndex }
    const answer = unlessRefused(await getWrapped(lxyzListURL, query))
    // A failure is passed on as it is, so callers check `ok` before they read `rows`.
    return answer.ok ? { ok: true as const, rows: rowsOf(answer.body) } : answer
  }
}
