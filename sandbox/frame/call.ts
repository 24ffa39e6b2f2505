import type { IncomingHttpHeaders } from 'node:http'
import type { World } from './world'

/** Thrown by a handler to answer with a failure code and a text for the user. */
export class Refusal extends Error {
  constructor(
    readonly info: string,
    readonly code = 400,
  ) {
    super(info)
  }
}

/** A reply that is not a JSON object: a page, a picture, a document. */
export class Sent {
  constructor(
    readonly type: string,
    readonly body: string | Uint8Array,
    readonly status = 200,
  ) {}
}

export interface SentFile {
  field: string
  name: string
  type: string
  bytes: Uint8Array
}

/** One request to a service, whatever its method and encoding. Field names are read without regard to case. */
export class Call {
  private readonly values: Map<string, unknown>

  constructor(
    readonly world: World,
    /** Address of the sandbox, for addresses in replies: `${call.base}/files/pictures/…`. */
    readonly base: string,
    readonly path: string,
    /** Parts of the path that the route names with a colon. */
    readonly params: Record<string, string>,
    /** Query and body together. */
    readonly fields: Record<string, unknown>,
    readonly files: SentFile[],
    readonly headers: IncomingHttpHeaders,
  ) {
    this.values = new Map(Object.entries(fields).map(([name, value]) => [name.toLowerCase(), value]))
  }

  value(name: string) {
    return this.values.get(name.toLowerCase())
  }

  /** A field as text, empty when it was not sent. */
  text(name: string) {
    const value = this.value(name)
    return value === undefined || value === null ? '' : String(value)
  }

  number(name: string, otherwise = 0) {
    const value = Number(this.text(name) || NaN)
    return Number.isFinite(value) ? value : otherwise
  }

  /** A list, as JSON bodies carry them. */
  list<Row>(name: string): Row[] {
    const value = this.value(name)
    return Array.isArray(value) ? value : []
  }

  /** The page that `PageIndex` (from 1) and `PageSize` ask for. */
  page<Row>(rows: Row[], index = this.number('PageIndex', 1), size = this.number('PageSize', 10)) {
    return rows.slice((index - 1) * size, index * size)
  }

  /** Refuses the call when one of the fields is missing or empty. */
  need(...names: string[]) {
    const missing = names.find((name) => !this.text(name).trim())
    if (missing) throw new Refusal(`参数${missing}不能为空`)
  }
}

type Reply = object | Promise<object>

/** The handlers of one subject by path below the service's base; `:name` stands for one part of a path. */
export type Routes = Record<string, (call: Call) => Reply>
