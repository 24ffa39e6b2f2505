import type { WindowNode } from './tree'

/** Events that mean the same in the whole app, with their payloads (`void` for none). They are declared on this interface. */
export interface Events {}

declare const carries: unique symbol

export type OwnEvent<Payload> = string & { readonly [carries]: Payload }

/** An event of one subject. Another subject may have one of the same name with another payload. */
export const ownEvent = <Payload = void>(name: string) => name as OwnEvent<Payload>

export type EventName = keyof Events | OwnEvent<unknown>

export type PayloadOf<Name extends EventName> =
  Name extends OwnEvent<infer Payload> ? Payload : Name extends keyof Events ? Events[Name] : never

interface Mail {
  to: WindowNode
  event: string
  payload: unknown
}

type Listener = (event: string, payload: unknown) => void

const listeners = new WeakMap<WindowNode, Listener>()
const waiting = new WeakMap<WindowNode, Mail[]>()
let fired: Mail[] = []

/** Payloads and extras are copied, so that no window can change the data of another. */
export const copied = <T>(value: T): T =>
  value === undefined ? value : (JSON.parse(JSON.stringify(value)) as T)

export function fireAt(to: WindowNode, event: string, payload: unknown) {
  fired.push({ to, event, payload: copied(payload) })
  if (fired.length === 1) queueMicrotask(deliverFired)
}

/** Also called before a window closes, so that nothing it fired is lost. */
export function deliverFired() {
  while (fired.length) {
    const mails = fired
    fired = []
    mails.forEach(deliver)
  }
}

function deliver(mail: Mail) {
  if (mail.to.closing) return
  const listener = listeners.get(mail.to)
  if (listener) listener(mail.event, mail.payload)
  else waiting.set(mail.to, [...(waiting.get(mail.to) ?? []), mail])
}

/** Delivers a window's events to the listener from now on, first those that came while it had none. */
export function takeEvents(node: WindowNode, listener: Listener) {
  listeners.set(node, listener)
  const early = waiting.get(node) ?? []
  waiting.delete(node)
  early.forEach(deliver)
}

/** Keeps a window's events back until `takeEvents` is called again. */
export const holdEvents = (node: WindowNode) => listeners.delete(node)
