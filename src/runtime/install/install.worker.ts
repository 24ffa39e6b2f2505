/*
 * Opens a zip and stores its files in a cache named by the version code. The zip is checked before
 * any cache is touched, so a refused one changes nothing. The outcome goes back as a message.
 */
import '../olderBrowsers'
import type { Outcome } from '../outcome'
import { refused } from '../outcome'
import { type PackageFile, type PackageProblem, openPackage } from './signedPackage'

export interface Installation {
  zip: Blob
  publicKey: string
  installedCode: number
}

export type Installed = Outcome<{ versionCode: number }, PackageProblem | 'full'>

const START_PAGE = 'index.html'

async function install({ zip, publicKey, installedCode }: Installation): Promise<Installed> {
  const opened = await openPackage(new Uint8Array(await zip.arrayBuffer()), publicKey, installedCode)
  if (!opened.ok) return opened
  const { versionCode, files } = opened
  const name = String(versionCode)
  // An attempt that was cut short may have left files under this name, which would mix with the
  // new ones.
  await caches.delete(name)
  try {
    await keepFiles(await caches.open(name), files)
    return { ok: true, versionCode }
  } catch {
    await caches.delete(name)
    return refused('full')
  }
}

/** The start page comes last: a package that has one is whole. */
async function keepFiles(kept: Cache, files: PackageFile[]) {
  const headers = await serverHeaders()
  const keep = ({ path, type, content }: PackageFile) => {
    // One `Headers` object can serve every file, since each `Response` copies it when it is made.
    headers.set('Content-Type', type)
    return kept.put(path === START_PAGE ? '/' : `/${path}`, new Response(content, { headers }))
  }
  const isStart = ({ path }: PackageFile) => path === START_PAGE
  await Promise.all(files.filter((file) => !isStart(file)).map(keep))
  await Promise.all(files.filter(isStart).map(keep))
}

/** The server's headers, which say who may frame the app for instance, are stored with the package's files too. */
async function serverHeaders() {
  const headers = new Headers((await fetch('/')).headers)
  // `fetch` has decoded the body already, and the length is that of the start page, not of the
  // file stored here.
  headers.delete('Content-Encoding')
  headers.delete('Content-Length')
  return headers
}

onmessage = async ({ data }: MessageEvent<Installation>) => postMessage(await install(data))
