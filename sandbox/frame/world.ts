import type { Fault } from './faults'

/** A request that a service has received, for tests. Its fields keep the order in which they were sent. */
export interface Received {
  /** Address below `/sandbox`, such as `/user-centre/moru/v1/put/user/login`. */
  path: string
  method: string
  fields: [name: string, value: unknown][]
  files: { field: string; name: string; type: string; size: number }[]
  headers: Record<string, string>
}

export interface Sms {
  phone: string
  code: string
  /** What the code was asked for. */
  operation: string
  time: number
}

/** What a test may ask of a new world. */
export interface Wishes {
  /** The world's time at its start, in milliseconds; it runs on from there. */
  now?: number
  /** How many items the longest news lists hold. */
  newsCount?: number
  /** The update check offers a package: good, altered on the way, too large, with code that fails, or without code. */
  update?: 'good' | 'altered' | 'huge' | 'broken' | 'blank'
}

export const HOUR = 3_600_000
export const DAY = 24 * HOUR

/** What one browser context sees: its own data, clock, faults, requests and messages. */
export class World {
  faults: Fault[] = []
  requests: Received[] = []
  messages: Sms[] = []
  /** For each request that a fault holds back, the function that lets it go on. */
  held: (() => void)[] = []
  private ahead = 0

  constructor(readonly wishes: Wishes = {}) {
    if (wishes.now !== undefined) this.setClock(wishes.now)
  }

  now() {
    return Date.now() + this.ahead
  }

  setClock(time: number) {
    this.ahead = time - Date.now()
  }
}

const seeds = new WeakSet<object>()
export const isSeed = (value: unknown): value is (world: World) => unknown => seeds.has(Object(value))

/** The data of one subject. Each world gets its own, made when it is first needed. */
export function seed<Data>(make: (world: World) => Data) {
  const kept = new WeakMap<World, Data>()
  const use = (world: World): Data => {
    let data = kept.get(world)
    if (data === undefined) kept.set(world, (data = make(world)))
    return data
  }
  seeds.add(use)
  return use
}
