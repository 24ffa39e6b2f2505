import { usePagedList } from '@/components/pagedList'
import { NO_DATAS } from '@/core/messages'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { listPage } from '@/subjects/cards/lists'
import { useDuesEndpoints } from './endpoints'
import type { CollectionTraceRow } from './records'

const PageSize = 12
const empty = `${NO_DATAS}。若已有流水，则流水记录最晚于次日24时同步。遇到系统繁忙等情况可能存在延时到账。您可以在缴费卡中查看最近的缴费情况`

/** The transactions of the branch's account. The older page asks for them by POST. */
export function useStatement(style: 'getWrapped' | 'postJson') {
  const { LOGIN_TOKEN: Token } = useServices()
  const send = useRequests()[style]
  const { GJ_CARD_API } = useDuesEndpoints()
  return usePagedList<CollectionTraceRow>(async (PageIndex) => {
    const answer = await send(GJ_CARD_API, {
      Token,
      StartTime: '',
      EndTime: '',
      PageSize,
      PageIndex,
      KeyWord: '',
    })
    const page = listPage(answer, { empty, quiet: PageIndex === 1 && style === 'getWrapped' })
    return 'rows' in page ? { ...page, ends: page.rows.length < PageSize } : page
  })
}

export const isOutgoing = ({ AMT }: CollectionTraceRow) => String(AMT).startsWith('-')
export const NOT_INCOME = '为转出记录无法登记'
