import type { WindowNode } from './tree'

/** Every event and its payload (`void` for none). A subject adds its own by declaring them on this interface. */
export interface Events {}

export type EventName = keyof Events

interface Mail {
  to: WindowNode
  event: string
  payload: unknown
}

type Listener = (event: string, payload: unknown) => void

const listeners = new WeakMap<WindowNode, Listener>()
const waiting = new WeakMap<WindowNode, Mail[]>()
let fired: Mail[] = []

/** Windows share nothing in memory: what one gets is a copy. */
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

/** From now on the window takes its events, first those that came while its page was loading or held up. */
export function takeEvents(node: WindowNode, listener: Listener) {
  listeners.set(node, listener)
  const early = waiting.get(node) ?? []
  waiting.delete(node)
  early.forEach(deliver)
}

/** Events wait until somebody takes them again. */
export const holdEvents = (node: WindowNode) => listeners.delete(node)
