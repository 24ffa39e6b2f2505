/*
 * Asks for a page of a province-wide column, using the public token and the province's region
 * instead of the user's login.
 */
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useBranchNewsEndpoints } from './endpoints'

/** Columns that the whole province may read. */
export type PublicColumn = 'jw_rutz_wjxx_001' | 'jw_rutz_shyk_001' | 'jw_rutz_dwgk_001'

export function usePublicNews() {
  const { getWrapped } = useRequests()
  const { PUBLIC_JW_API } = useBranchNewsEndpoints()
  // Settings are read at each request, not once at setup.
  return (Identifer: PublicColumn, PageSize: number, PageIndex: number) =>
    getWrapped(PUBLIC_JW_API, {
      Token: settings().tokens.PUBLIC_TOKEN,
      RegionId: settings().PROVINCE_REGION_ID,
      Identifer,
      PageSize,
      PageIndex,
    })
}
