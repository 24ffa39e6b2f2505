/*
 * Feeds one paged list from three sources. `DataType` and `Optype` hold the current choice,
 * `request` reads them for each page, and `show` sets both before it restarts the list. Events can
 * renew the list, return it to all wishes or ask for a filter.
 */
import { pageOf, usePagedList } from '@/components/pagedList'
import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { useWishEndpoints } from './endpoints'
import { getAllData, refreshDatas, setTitle, showFilterType } from './events'

export const DATA_TYPE_ALL = 0
export const DATA_TYPE_MY_POST = 2
export const DATA_TYPE_MY_GET = 3

const EVERY_STATE = -1
const PageSize = 10

/** All wishes, those the user has published, or those the user has received. */
export function useWishList() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { GET_WXY_LIST_API, GET_WXY_LIST_MY_GET_API } = useWishEndpoints()
  const OrganizCode = getPartyMemberInfo()?.OrganizCode
  let DataType = DATA_TYPE_ALL
  let Optype = EVERY_STATE

  // The received wishes have an address of their own. The others share one, where all wishes go
  // with the common token and a state, and the user's own with the personal token and no state.
  function request(PageIndex: number) {
    if (DataType === DATA_TYPE_MY_GET)
      return getWrapped(GET_WXY_LIST_MY_GET_API, { Token, KeyWord: '', PageIndex, PageSize })
    const whose =
      DataType === DATA_TYPE_ALL
        ? { Token: settings().tokens.COMMON_TOKEN, DataType, Optype }
        : { Token, DataType }
    return getWrapped(GET_WXY_LIST_API, { ...whose, KeyWord: '', OrganizCode, PageIndex, PageSize })
  }
  const list = usePagedList(async (index) => pageOf(await request(index), PageSize))

  function show(type: number, state: number) {
    ;[DataType, Optype] = [type, state]
    void list.restart()
  }

  function toDisplayList(DATA_TYPE: number, Title: string) {
    win.fire('party_service', setTitle, { Title, DATA_TYPE })
    show(DATA_TYPE, EVERY_STATE)
  }

  win.on(refreshDatas, list.renew)
  win.on(getAllData, () => toDisplayList(DATA_TYPE_ALL, '党员服务'))
  win.on(showFilterType, async () => {
    const chosen = await win.actionSheet(['所有微心愿', '可领取微心愿', '已达成微心愿'], '选择需要筛选的内容')
    // The row number is shifted by one: 0 gives -1 for every state, 1 gives 0 for open wishes, 2
    // gives 1 for fulfilled ones. A negative answer changes nothing.
    if (chosen >= 0) show(DATA_TYPE_ALL, EVERY_STATE + chosen)
  })

  return { list, toDisplayList }
}
