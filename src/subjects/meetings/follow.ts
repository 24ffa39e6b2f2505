type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

/**
 * Brings a form up to date: what it holds as it was `before` becomes as it is `now`, and what the user has changed
 * stays. Where nothing is known of before, only what is missing is filled in.
 */
export function follow(form: object, before: object | undefined, now: object) {
  const [own, old] = [form as Fields, (before ?? {}) as Fields]
  for (const [name, value] of Object.entries(now)) {
    if (isRecord(value)) {
      own[name] ??= {}
      follow(own[name] as Fields, old[name] as Fields | undefined, value)
    } else if (old[name] === undefined ? !own[name] : isSame(own[name], old[name])) own[name] = value
  }
}
