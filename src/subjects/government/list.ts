import { type ListOptions, type Load, usePagedList } from '@/components/pagedList'

/** After a pull-down the user can always pull up for more, even if the first page was short. */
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
