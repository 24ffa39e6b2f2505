import { kept } from './stores'

// Deployment settings: one file, read once at start. `{origin}` in a value stands for the app's own origin.
let values: unknown

const LAST = 'settings'
/** How long a start waits for the file: only briefly when there is a copy of the last one. */
const PATIENCE = { withCopy: 2000, without: 20_000 }

function read(text: string, parts: string[], complain?: (problem: string) => void) {
  try {
    const found = JSON.parse(text.replaceAll('{origin}', location.origin)) as Record<string, unknown>
    const lacking = parts.filter((part) => !found[part] || typeof found[part] !== 'object')
    if (!lacking.length) return found
    complain?.(`settings.json lacks ${lacking.join(', ')}`)
  } catch (problem) {
    complain?.(`settings.json can't be read: ${String(problem)}`)
  }
}

/**
 * Loads the settings; false when there are none. The last good file stands in when the new one comes late, or lacks
 * some of the `parts` as an error page would. A late one is kept for the next start.
 */
export async function loadSettings(parts: string[]) {
  const last = read(kept.get(LAST), parts)
  const ask = async () => {
    const answer = await fetch('/settings.json')
    const text = answer.ok ? await answer.text() : ''
    // The user is only told to try again; whoever runs the server needs the reason.
    const found = read(text, parts, console.error)
    if (found) kept.set(LAST, text)
    return found
  }
  // A first start has nothing else to go by, so it asks once more for what got lost.
  const fetched = ask()
    .catch(() => last ?? ask())
    .catch(() => undefined)
  const late = new Promise((giveUp) => setTimeout(giveUp, last ? PATIENCE.withCopy : PATIENCE.without))
  values = (await Promise.race([fetched, late])) ?? last
  return !!values
}

export function useSettingsFile<T>(): T {
  if (!values) throw new Error('The deployment settings are not loaded yet')
  return values as T
}

export function setSettings(replacement: unknown) {
  values = replacement
}
