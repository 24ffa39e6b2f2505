import { type Address, isWebAddress, parseAddress } from './address'
import { toHex } from './bytes'

export type Field = string | number | boolean | null | undefined
/** Sent in the order given; an absent value is left out. */
export type Fields = Record<string, Field>

export interface RequestOptions {
  method?: 'GET' | 'POST'
  query?: Fields
  /** Sent form-encoded. */
  form?: Fields
  json?: unknown
  /** Sent as multipart; a file goes as [name, content]. */
  parts?: Record<string, Field | [name: string, content: Blob]>
  /** The classic services' style: the reply is JSON wrapped in a callback. */
  wrapped?: boolean
  headers?: Record<string, Field>
  /** Milliseconds; 0 stands for `LONGEST_TIMEOUT`. */
  timeout?: number
  /** A small request that is still sent when the app closes. */
  keepalive?: boolean
  /** Sent once and as it is: for what a new sign-in itself asks. */
  asGiven?: boolean
  /** Sent once more when the connection has broken: for what the service may be asked twice. */
  again?: boolean
  /**
   * Has a name by which the forwarder knows it when it comes twice, as browsers repeat requests by themselves. Without
   * this, all have one that aren't asked `again`.
   */
  named?: boolean
}

export interface Reply<Body> {
  ok: true
  status: number
  body: Body
}

export interface Failure {
  ok: false
  /** `unsent` never left the phone; `unreachable` is a connection that broke. */
  reason: 'unsent' | 'timeout' | 'unreachable' | 'refused' | 'unreadable'
  status: number
  text: string
}

export type Answer<Body> = Reply<Body> | Failure

export const REQUEST_TIMEOUT = 30_000
const LONGEST_TIMEOUT = 120_000
/** Milliseconds after which a request that a poor network has lost goes out again. */
const SOON = 1000
const CALLBACK = 'callback'
const newName = () => toHex(crypto.getRandomValues(new Uint8Array(16)))

const present = (fields: Fields) =>
  Object.entries(fields).flatMap(([name, value]) =>
    value === undefined || value === null ? [] : [[name, String(value)]],
  )

let route = (address: string) => address

/** Sends all requests through another address, for services that don't allow the app's origin. */
export function routeRequests(through: (address: string) => string) {
  route = through
}

/** The address that is really asked, for downloads: they don't go through `request`. */
export const routed = (address: string) => route(address)

let heard: (answer: Answer<unknown>) => void = () => {}

/** Sets who hears every answer that comes: the debug log. */
export function hearAnswers(listener: typeof heard) {
  heard = listener
}

function withQuery(address: string, fields: Fields) {
  const query = new URLSearchParams(present(fields)).toString()
  if (!query) return address
  return address + (address.includes('?') ? '&' : '?') + query
}

function multipart(parts: NonNullable<RequestOptions['parts']>) {
  const body = new FormData()
  for (const [name, value] of Object.entries(parts)) {
    if (Array.isArray(value)) body.append(name, value[1], value[0])
    else if (value !== undefined && value !== null) body.append(name, String(value))
  }
  return body
}

/** The JSON inside `name({...});`, or the text itself when it isn't wrapped. Never run as a script. */
export function unwrap(text: string) {
  const inner = /^\s*(?:\/\*.*?\*\/)?\s*[\w$.]+\s*\(([\s\S]*)\)\s*;?\s*$/.exec(text)
  return inner?.[1] ?? text
}

const NULL_VALUE = /[[,:]\s*null\b/
/** What the reviver leaves out of a list stays as a hole, and `filter` skips holes. */
const withoutNulls = (_name: string, value: unknown) =>
  Array.isArray(value) ? value.filter(() => true) : (value ?? undefined)

/** Parses a reply without its `null` values, at any depth: services write one for whatever they lack. */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text, NULL_VALUE.test(text) ? withoutNulls : undefined) ?? undefined
  } catch {
    return undefined
  }
}

function build(options: RequestOptions) {
  const headers = new Headers(present(options.headers ?? {}) as [string, string][])
  let body: BodyInit | undefined
  if (options.form) body = new URLSearchParams(present(options.form))
  else if (options.parts) body = multipart(options.parts)
  else if (options.json !== undefined) {
    body = JSON.stringify(options.json)
    if (!headers.has('Content-Type')) headers.set('Content-Type', 'application/json; charset=utf-8')
  }
  return {
    method: options.method ?? (body === undefined ? 'GET' : 'POST'),
    headers,
    body,
    credentials: 'same-origin',
    keepalive: options.keepalive,
    // A cached answer may be old, and a request would wait for an earlier one to the same address.
    cache: 'no-store',
  } satisfies RequestInit
}

/** Statuses by which a gateway tells that it has got no answer from the service behind it. */
const ANSWERLESS = [502, 504]

/** The answer is lost, but the service may have done what was asked. */
export const mayHaveArrived = ({ reason, status }: Failure) =>
  reason === 'refused' ? ANSWERLESS.includes(status) : reason !== 'unsent'

/** The user's token in requests: a window may have read it before it was replaced, or the service may have ended it. */
export interface Caller {
  /** The request with the present token. */
  known: (options: RequestOptions) => RequestOptions
  /** True when the service has turned the request away for want of a sign-in, and the user has been signed in again. */
  renewed: (answer: Answer<unknown>, options: RequestOptions) => Promise<boolean>
}

let caller: Caller = { known: (options) => options, renewed: async () => false }

export function identifyRequests(by: Caller) {
  caller = by
}

/** Every request goes through here. It never throws, and only absolute http(s) addresses are asked at all. */
export async function request<Body>(address: Address<Body>, options: RequestOptions = {}) {
  const { asGiven, again, named = !again } = options
  let name = newName()
  const ask = async () => {
    const known = asGiven ? options : caller.known(options)
    const answer = await send(address, known, named && name)
    if (asGiven || !(await caller.renewed(answer, known))) return answer
    // By its old name it would only be refused again.
    name = newName()
    return send(address, caller.known(options), named && name)
  }
  let answer = await ask()
  if (again && !answer.ok && answer.reason === 'unreachable') {
    await new Promise((resolve) => setTimeout(resolve, SOON))
    answer = await ask()
  }
  heard(answer)
  return answer
}

async function send<Body>(
  address: Address<Body>,
  options: RequestOptions,
  name: string | false,
): Promise<Answer<Body>> {
  const fail = (reason: Failure['reason'], status = 0, text = ''): Failure => ({
    ok: false,
    reason,
    status,
    text,
  })
  if (!isWebAddress(address) || !parseAddress(address)) {
    // The query may hold a token. An empty address is a service that the deployment doesn't have.
    const named = String(address ?? '').replace(/[?#].*/s, '')
    if (named) console.error('Not asked, as this is no web address:', named)
    return fail('unsent')
  }
  const online = navigator.onLine

  const stop = new AbortController()
  let late = false
  const timer = setTimeout(
    () => {
      late = true
      stop.abort()
    },
    options.timeout === 0 ? LONGEST_TIMEOUT : (options.timeout ?? REQUEST_TIMEOUT),
  )
  const asked = withQuery(address, { ...options.query, ...(options.wrapped ? { [CALLBACK]: 'reply' } : {}) })
  try {
    const through = route(asked)
    const sent = build(options)
    // A service that is asked directly may not allow the header.
    if (name && through !== asked) sent.headers.set('Idempotency-Key', name)
    const response = await fetch(through, { ...sent, signal: stop.signal })
    const text = await response.text()
    if (!response.ok) return fail('refused', response.status, text)
    const body = parsed(options.wrapped ? unwrap(text) : text) as Body | undefined
    // A failing service may answer with nothing but `null`, which no page could read.
    return body === undefined
      ? fail('unreadable', response.status, text)
      : { ok: true, status: response.status, body }
  } catch {
    return fail(late ? 'timeout' : online ? 'unreachable' : 'unsent')
  } finally {
    clearTimeout(timer)
  }
}
