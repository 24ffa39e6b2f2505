// Deployment settings: one file, read once at start. `{origin}` in a value stands for the app's own origin.
let values: unknown

export async function loadSettings(address = '/settings.json') {
  const reply = await fetch(address)
  values = JSON.parse((await reply.text()).replaceAll('{origin}', location.origin))
}

export function useSettingsFile<T>(): T {
  if (!values) throw new Error('The deployment settings are not loaded yet')
  return values as T
}

export function setSettings(replacement: unknown) {
  values = replacement
}
