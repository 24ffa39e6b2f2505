/** What the phone's functions answer: a result, or the reason why there is none. They don't throw. */
export type Outcome<Result extends object, Reason extends string> =
  ({ ok: true } & Result) | { ok: false; reason: Reason }

export const refused = <Reason extends string>(reason: Reason) => ({ ok: false as const, reason })
