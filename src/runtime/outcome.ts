/** What a facility of the phone answers: its result, or why there is none. Refusals are never thrown. */
export type Outcome<Result extends object, Reason extends string> =
  ({ ok: true } & Result) | { ok: false; reason: Reason }

export const refused = <Reason extends string>(reason: Reason) => ({ ok: false as const, reason })
