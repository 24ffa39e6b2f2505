/*
 * Loads one news article through the shared detail loader and returns it as `article`, next to
 * whatever else the loader offers.
 */
import { itemOf, useDetail } from '@/components/detail'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import type { PlatformNewsDetail } from './records'

/** An article, loaded from the address in its list row. */
export function useArticle(address: () => Address<StateReply<PlatformNewsDetail>>, query: Fields) {
  const { getWrapped } = useRequests()
  // `address` is called inside the loader, so each load uses the address that is current at that
  // moment.
  const { item: article, ...detail } = useDetail(async () => itemOf(await getWrapped(address(), query)))
  return { article, ...detail }
}
