import { outbox } from '@/core/outbox'
import { request } from '@/runtime/request'
import { useThemeDayEndpoints } from './endpoints'
import type { ZtdrMinutesCopy } from './records'

/** Copies of summaries into the minutes: the form posts them, the home resends what didn't arrive. */
export function useMinutesCopies() {
  const { ZTDR_SAME_TO_SHYK } = useThemeDayEndpoints()
  return outbox<ZtdrMinutesCopy>('user_cache_sameToShyk', (copy, Token) =>
    request(ZTDR_SAME_TO_SHYK, { json: { Token, ...copy } }),
  )
}
