import { kept } from './stores'

// Deployment settings: one file, read once at start. `{origin}` in a value stands for the app's own origin.
let values: unknown

const LAST = 'settings'
const read = (text: string) => JSON.parse(text.replaceAll('{origin}', location.origin)) as unknown

/** An installed app also starts without a network: then the settings of the last start hold. */
export async function loadSettings(address = '/settings.json') {
  try {
    const text = await (await fetch(address)).text()
    values = read(text)
    kept.set(LAST, text)
  } catch (problem) {
    const last = kept.get(LAST)
    if (!last) throw problem
    values = read(last)
  }
}

export function useSettingsFile<T>(): T {
  if (!values) throw new Error('The deployment settings are not loaded yet')
  return values as T
}

export function setSettings(replacement: unknown) {
  values = replacement
}
