import { MIC_SUCCESS, _SUCCESS } from '@/core/replies'

/** Yes and no as records carry them. */
export const flag = (value: boolean) => (value ? 1 : 0)

/** The envelopes of the services; refusals are thrown. */
export const done = { StateCode: _SUCCESS, StateInfo: '成功' }
export const one = (EntityT: unknown) => ({ ...done, EntityT })
export const many = (EntityListT: unknown[], TotalCount = EntityListT.length) => ({
  ...done,
  EntityListT,
  TotalCount,
})
export const mic = (Data: unknown) => ({ StateCode: MIC_SUCCESS, Data })
export const backend = (Data: unknown = null) => ({ ...done, Data })
