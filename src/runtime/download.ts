import { isWebAddress } from './address'
import { type Folder, nameOf, pathFor, saveFile } from './files'
import type { Owner } from './owner'
import { routed } from './request'

export interface DownloadOptions {
  /** How many more times to try after a network failure or a server error. */
  retries?: number
  /** Milliseconds without any data until it is given up. */
  timeout?: number
  /** The greatest size in bytes. A larger file is given up, with the reason "refused". */
  limit?: number
  /** First called with 0 bytes, when the service begins to answer; `total` is 0 when the size isn't known. */
  onProgress?: (received: number, total: number) => void
}

export type Downloaded =
  | { ok: true; status: number; path: string; size: number }
  | {
      ok: false
      status: number
      reason: 'refused' | 'unreachable' | 'timeout' | 'aborted' | 'full' | 'unavailable'
    }

/** Downloads to a path of the file store, or into a folder under the address's file name. Stops when its owner closes. */
export async function download(
  address: string,
  to: Folder | `${Folder}/${string}`,
  owner: Owner,
  { retries = 0, timeout = 30_000, limit = Infinity, onProgress }: DownloadOptions = {},
): Promise<Downloaded> {
  if (!isWebAddress(address)) return { ok: false, status: 0, reason: 'unreachable' }
  const stop = new AbortController()
  owner.whenClosed(() => stop.abort())
  for (let attempt = 0; ; attempt++) {
    const fetched = await fetchWhole(address, timeout, limit, stop.signal, onProgress)
    if (fetched.ok) {
      const path = to.includes('/') ? to : pathFor(decoded(nameOf(address)), to as Folder)
      const saved = await saveFile(path, fetched.content)
      return { ...saved, status: fetched.status }
    }
    const mayPass = fetched.reason === 'unreachable' || fetched.reason === 'timeout' || fetched.status >= 500
    if (!mayPass || attempt >= retries) return fetched
  }
}

type Fetched = { ok: true; status: number; content: Blob } | Extract<Downloaded, { ok: false }>

async function fetchWhole(
  address: string,
  timeout: number,
  limit: number,
  stop: AbortSignal,
  onProgress: DownloadOptions['onProgress'],
): Promise<Fetched> {
  const halt = new AbortController()
  let late = false
  const giveUp = () => {
    late = true
    halt.abort()
  }
  let timer = setTimeout(giveUp, timeout)
  // Not AbortSignal.any: older phones lack it.
  stop.addEventListener('abort', () => halt.abort())
  if (stop.aborted) halt.abort()
  try {
    const response = await fetch(routed(address), { signal: halt.signal })
    if (!response.ok) return { ok: false, status: response.status, reason: 'refused' }
    const total = Number(response.headers.get('Content-Length')) || 0
    const chunks: Uint8Array<ArrayBuffer>[] = []
    let received = 0
    onProgress?.(0, total)
    for (const reader = response.body!.getReader(); ;) {
      const { done, value } = await reader.read()
      if (done) break
      clearTimeout(timer)
      timer = setTimeout(giveUp, timeout)
      chunks.push(value)
      received += value.length
      if (received > limit) {
        halt.abort()
        return { ok: false, status: response.status, reason: 'refused' }
      }
      onProgress?.(received, total)
    }
    const type = response.headers.get('Content-Type') ?? ''
    return { ok: true, status: response.status, content: new Blob(chunks, { type }) }
  } catch {
    const reason = stop.aborted ? 'aborted' : late ? 'timeout' : 'unreachable'
    return { ok: false, status: 0, reason }
  } finally {
    clearTimeout(timer)
  }
}

function decoded(name: string) {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}
