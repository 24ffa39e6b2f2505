import type { Answer } from '@/runtime/request'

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

/** The envelope of the micro-services and of the app's own back end. */
export interface DataReply<Data = unknown> extends Coded {
  Data?: Data
}

/** Either envelope, with rows or with one record. */
export type RowsReply<Row> = Coded & { EntityListT?: Row[]; Data?: Row[] }
export type EntityReply<One> = Coded & { EntityT?: One; Data?: One }

export const _SUCCESS = 200
export const NO_MORE = 1001
export const MIC_SUCCESS = '00000000'
/** The service doesn't know the token: nobody is signed in, or the sign-in has ended. */
export const UNKNOWN_CALLER = 401

export const succeeded = ({ StateCode }: Coded) => Number(StateCode) === _SUCCESS || StateCode === MIC_SUCCESS

/** A list inside a reply; an empty one for whatever else stands there. */
export const listed = <Row>(rows: Row[] | undefined) => (Array.isArray(rows) ? rows : [])

/** Whether the service has refused. Having no rows, or no more, is no refusal; some services say so only in words. */
export const isRefusal = (reply: Coded) =>
  !succeeded(reply) && Number(reply.StateCode) !== NO_MORE && reply.StateInfo !== '暂无数据'

/**
 * For lists whose state code tells nothing, and may be missing: a reply with rows is a success, and so is an empty list
 * without a code.
 */
export const judgedByRows = <Body extends StateReply>(body: Body): Body =>
  listed(body.EntityListT).length || (body.EntityListT && body.StateCode === undefined)
    ? { ...body, StateCode: _SUCCESS }
    : body

/** The rows of a successful reply; none when it refuses or brings nothing that is a list. */
export const rowsOf = <Row>(reply: RowsReply<Row>) =>
  succeeded(reply) ? listed(reply.EntityListT ?? reply.Data) : []

/** The record of a successful reply. An empty list in its place is none: a page would draw its labels around nothing. */
export function entityOf<One>(reply: EntityReply<One>) {
  const entity = (succeeded(reply) && (reply.EntityT ?? reply.Data)) || undefined
  return Array.isArray(entity) && !entity.length ? undefined : entity
}

/** Nothing in place of an empty list, where that means "no item" or "keep what is shown". */
export const ifAny = <Row>(rows: Row[]) => (rows.length ? rows : undefined)

/** A service that is down tells nothing. */
export const isAnswered = (answer: Answer<unknown>) =>
  answer.ok || (answer.status >= 400 && answer.status < 500)

/** The services turn a caller away by the HTTP status or by the state code. */
export const codeOf = (answer: Answer<unknown>) =>
  answer.ok ? Number((answer.body as Coded).StateCode) : answer.status
