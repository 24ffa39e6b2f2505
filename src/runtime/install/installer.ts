import { readFile } from '../files'
import { type Outcome, refused } from '../outcome'
import { phone } from '../phone'
import { askWorker } from '../worker'
import type { Installation, Installed } from './install.worker'
import { startWorker } from './offline'
import type { PackageProblem } from './signedPackage'
import { versionCode } from './version'

export type InstallProblem = PackageProblem | 'full' | 'unavailable'

const canInstall = () => 'caches' in globalThis && 'serviceWorker' in navigator

/** The version code of the running app, or of a package that waits for the next start. */
export async function installedVersionCode() {
  const codes = [versionCode(phone.appVersion)]
  for (const name of canInstall() ? await caches.keys() : [])
    if (Number(name) && (await caches.match('/', { cacheName: name, ignoreVary: true })))
      codes.push(Number(name))
  return Math.max(...codes)
}

/**
 * Installs a package that is signed with the key and newer than the installed app. It runs from the next start on, also
 * without a network; should it fail to start, the version before it comes back.
 */
export async function installPackage(
  path: string,
  publicKey: string,
): Promise<Outcome<object, InstallProblem>> {
  const found = await readFile(path)
  if (!found.ok || !canInstall()) return refused('unavailable')
  const installation: Installation = {
    zip: found.file,
    publicKey,
    installedCode: await installedVersionCode(),
  }
  const worker = new Worker(new URL('./install.worker.ts', import.meta.url), { type: 'module' })
  const installed = await askWorker<Installed>(worker, installation, refused('unreadable'))
  if (!installed.ok) return installed
  try {
    await startWorker()
    return { ok: true }
  } catch {
    await caches.delete(String(installed.versionCode))
    return refused('unavailable')
  }
}
