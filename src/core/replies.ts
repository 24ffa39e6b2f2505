/** What every reply tells: whether it is a success, to be tested with the functions below, and a text for the user. */
export interface Coded {
  StateCode: number | string
  StateInfo?: string
}

/** The classic services' envelope. */
export interface StateReply<One = unknown, Row = unknown> extends Coded {
  Token?: string
  EntityT?: One
  EntityListT?: Row[]
  TotalCount?: number
  SystemTime?: number | string
}

/** The micro-services' envelope. */
export interface MicReply<Data = unknown> extends Coded {
  Data?: Data
}

/** The envelope of the app's own back end. */
export interface BackendReply<Data = unknown> extends Coded {
  Data?: Data
}

export const _SUCCESS = 200
export const NO_MORE = 1001
export const MIC_SUCCESS = '00000000'

export const succeeded = (reply: Coded) => Number(reply.StateCode) === _SUCCESS
export const micSucceeded = (reply: Coded) => reply.StateCode === MIC_SUCCESS

/** The rows of a successful reply; none when it refuses or brings nothing that is a list. */
export const rowsOf = <Row>(reply: Coded & { EntityListT?: Row[] }) =>
  succeeded(reply) && Array.isArray(reply.EntityListT) ? reply.EntityListT : []

/** The record of a successful reply. */
export const entityOf = <One>(reply: Coded & { EntityT?: One }) =>
  (succeeded(reply) && reply.EntityT) || undefined
