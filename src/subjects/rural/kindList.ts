/*
 * Pairs a paged list with the chosen kind, which its loader reads afresh for each page.
 */
import { shallowRef } from 'vue'
import { type Load, usePagedList } from '@/components/pagedList'
import type { Listing } from './listings'
import type { Kind } from './records'

export type KindLoad = (kindId: string, pageIndex: number) => ReturnType<Load<Listing>>

/** The posts of one kind, which a menu changes. */
export function useKindList(first: Kind, load: KindLoad) {
  const kind = shallowRef(first)
  const list = usePagedList((pageIndex) => load(kind.value.id, pageIndex))
  function choose(chosen: Kind) {
    // Set before the restart, or page 1 could be loaded for the old kind.
    kind.value = chosen
    void list.restart()
  }
  return { kind, list, choose }
}
