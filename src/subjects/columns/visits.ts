import { cache } from '@/runtime/stores'

const VISITS = 'ajax_cache_column_visits'

/** The numbers under which the platform counts the visits of its columns. */
export const USAGE = { headlines: 1017, newspaper: 1018, lifeServices: 1110, welfare: 1111 }

/** Counts a visit of a column. The counts stay on the phone: no service takes them. */
export function saveCloumnUserInfo(code: number) {
  const visits = cache.get<Record<number, number>>(VISITS)
  cache.set(VISITS, { ...visits, [code]: (visits?.[code] ?? 0) + 1 })
}
