import { outbox } from '@/core/outbox'
import { request } from '@/runtime/request'
import { useThemeDayEndpoints } from './endpoints'
import type { ZtdrMinutesCopy } from './records'

/**
 * Copies summaries into the minutes of meetings. The form sends the copy; if that fails, the home sends it again
 * later.
 */
export function useMinutesCopies() {
  const { ZTDR_SAME_TO_SHYK } = useThemeDayEndpoints()
  return outbox<ZtdrMinutesCopy>('user_cache_sameToShyk', (copy, Token) =>
    request(ZTDR_SAME_TO_SHYK, { json: { Token, ...copy } }),
  )
}
