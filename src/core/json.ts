/** The value of a JSON text from storage or from a page's extras; nothing when it can't be read. */
export function parseJson<Value>(text: unknown): Value | undefined {
  try {
    return JSON.parse(String(text)) ?? undefined
  } catch {
    return undefined
  }
}
