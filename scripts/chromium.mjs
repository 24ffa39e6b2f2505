import { accessSync, constants } from 'node:fs'
import { delimiter, join } from 'node:path'

export const HEADLESS = 'chromium-headless-shell'

/** The browser of the machine, the fastest first; undefined when there is none. */
export function findChromium() {
  const folders = (process.env.PATH ?? '').split(delimiter)
  for (const name of [HEADLESS, 'chromium', 'chromium-browser', 'google-chrome']) {
    const found = folders.map((folder) => join(folder, name)).find(isProgram)
    if (found) return found
  }
}

/** @param {string} file */
function isProgram(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  } catch {
    return false
  }
}
