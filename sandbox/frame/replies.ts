import { MIC_SUCCESS, NO_MORE, _SUCCESS } from '@/core/replies'
import { Refusal, type Call } from './call'

/** Yes and no as records hold them. */
export const flag = (value: boolean) => (value ? 1 : 0)

/** The forms of a successful reply. Refusals are thrown instead. */
export const done = { StateCode: _SUCCESS, StateInfo: '成功' }
export const one = (EntityT: unknown) => ({ ...done, EntityT })
export const many = (EntityListT: unknown[], TotalCount = EntityListT.length) => ({
  ...done,
  EntityListT,
  TotalCount,
})
export const mic = (Data: unknown) => ({ StateCode: MIC_SUCCESS, Data })
export const backend = (Data: unknown = null) => ({ ...done, Data })

/** The page of a list that the call asks for. `describe` turns each row into a record. */
export const paged = <Row>(call: Call, rows: Row[], describe = (row: Row): unknown => row) =>
  many(
    call.page(rows).map((row) => describe(row)),
    rows.length,
  )

/** The same for services that tell the end of a list by a code, not by an empty page. */
export function pageOrNoMore<Row>(call: Call, rows: Row[], describe?: (row: Row) => unknown) {
  if (!call.page(rows).length) throw new Refusal('暂无数据', NO_MORE)
  return paged(call, rows, describe)
}
