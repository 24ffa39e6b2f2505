import { type ListOptions, type Load, usePagedList } from '@/components/pagedList'

/** After a pull-down these lists may be pulled up again, however short their first page is. */
export function useGovernmentList<Row extends object>(
  load: Load<Row>,
  options: ListOptions = { keepsRows: true },
) {
  const list = usePagedList(load, options)
  const { refresh } = list
  list.refresh = async () => {
    await refresh()
    list.ended = false
  }
  return list
}
