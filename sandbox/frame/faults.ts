import type { World } from './world'

/** What goes wrong at addresses that contain `path` (`*` stands for any text). */
export interface Fault {
  path: string
  /** How often it happens; always, when left out. */
  times?: number
  /** Milliseconds before the answer. Alone, it makes a good answer late. */
  delay?: number
  /** An HTTP error. */
  status?: number
  /** This object in place of the service's, a refusal for instance. */
  reply?: object
  /** Raw text in place of the reply. */
  text?: string
  /** The connection stays open without an answer. */
  never?: boolean
  /** Answers only after `release`. */
  held?: boolean
}

export function matches(pattern: string, path: string) {
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'))
  return new RegExp(parts.join('.*')).test(path)
}

/** The newest fault that was set for the path. Each call uses up one of its `times`. */
export function takeFault(world: World, path: string) {
  const fault = world.faults.findLast((one) => matches(one.path, path))
  if (fault?.times !== undefined && --fault.times <= 0)
    world.faults = world.faults.filter((one) => one !== fault)
  return fault
}
