/** The classic services' envelope. `StateCode` is a number or the same number as text: test it with `succeeded`. */
export interface StateReply<One = unknown, Row = unknown> {
  StateCode: number | string
  StateInfo?: string
  Token?: string
  EntityT?: One
  EntityListT?: Row[]
  TotalCount?: number
  SystemTime?: number | string
}

/** The micro-services' envelope. */
export interface MicReply<Data = unknown> {
  StateCode: string
  Data?: Data
}

/** The envelope of the app's own back end. */
export interface BackendReply<Data = unknown> {
  StateCode: number | string
  StateInfo?: string
  Data?: Data
}

export const _SUCCESS = 200
export const NO_MORE = 1001
export const MIC_SUCCESS = '00000000'

export const succeeded = (reply: { StateCode: number | string }) => Number(reply.StateCode) === _SUCCESS
export const micSucceeded = (reply: { StateCode: number | string }) => reply.StateCode === MIC_SUCCESS

/** The rows of a successful reply; none when it refuses or brings nothing that is a list. */
export const rowsOf = <Row>(reply: { StateCode: number | string; EntityListT?: Row[] }) =>
  succeeded(reply) && Array.isArray(reply.EntityListT) ? reply.EntityListT : []
