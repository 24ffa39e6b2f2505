import { openStore } from './database'
import { type Outcome, refused } from './outcome'
import type { Owner } from './owner'

// The file store: what the user has picked and what the app has downloaded or made. Windows pass files on as paths,
// which stay valid after a restart.

export type Folder = 'documents' | 'downloads' | 'gallery' | 'camera' | 'picked'

interface Entry {
  content: Blob | ArrayBuffer
  /** The media type, where the content isn't a Blob with its own. */
  type?: string
  savedAt: number
}

const ask = openStore('files', 'files')

/** The database has left its latest request unanswered: until it answers one, no file waits to be written. */
let isSilent = false

const inStore: typeof ask = (...question) => {
  const answer = ask(...question)
  answer.then(
    () => (isSilent = false),
    (error: DOMException) => (isSilent = error.name === 'TimeoutError'),
  )
  return answer
}

/** What the database didn't take, until the app ends: Safari loses its databases in the background, for as long. */
const held = new Map<string, Entry & { content: ArrayBuffer }>()
/** In bytes: beyond it the oldest files go. */
const MOST_HELD = 200_000_000

function hold(path: string, content: ArrayBuffer, type: string) {
  held.delete(path)
  held.set(path, { content, type, savedAt: Date.now() })
  let room = MOST_HELD
  for (const [one, { content }] of [...held].toReversed())
    if ((room -= content.byteLength) < 0) held.delete(one)
}

function letGo(folder: Folder, time = Infinity) {
  for (const [path, { savedAt }] of held)
    if (path.startsWith(`${folder}/`) && savedAt < time) held.delete(path)
}

/** The last part of a path, or of a web address without its query. */
export const nameOf = (path: string) => /[^/\\]*$/.exec(path.replace(/[?#].*$/, ''))![0]

/** The path for a file name from outside. No character in it can lead out of the folder. */
export function pathFor(name: string, folder: Folder) {
  const safe = name
    .replace(/[/\\:*?"<>|\p{Cc}]/gu, '_')
    .replace(/^\.+/, '')
    .slice(-120)
    .trim()
  return `${folder}/${safe || 'file'}`
}

/** Over the quota, and on a disk without room. */
const FULL = ['QuotaExceededError', 'DataError']

/** Writes a file, over an earlier one of the same path. */
export async function saveFile(
  path: string,
  content: Blob,
): Promise<Outcome<{ path: string; size: number }, 'full' | 'unavailable'>> {
  async function put(entry: Omit<Entry, 'savedAt'>) {
    if (isSilent) throw new DOMException('', 'TimeoutError')
    await inStore('readwrite', (files) => files.put({ ...entry, savedAt: Date.now() }, path))
    held.delete(path)
  }
  try {
    await put({ content }).catch(async (error: DOMException) => {
      if (error.name === 'QuotaExceededError') throw error
      // Fails for a file that has changed since it was chosen: Chromium says the same of it as on a full disk.
      const bytes = await content.arrayBuffer()
      // There the bytes would end the connection.
      if (error.name === 'DataError') throw error
      // In private windows Safari stores no blobs, but takes their bytes.
      await put({ content: bytes, type: content.type }).catch((error: DOMException) => {
        if (FULL.includes(error.name) || bytes.byteLength > MOST_HELD) throw error
        hold(path, bytes, content.type)
      })
    })
    return { ok: true, path, size: content.size }
  } catch (error) {
    return refused(error instanceof DOMException && FULL.includes(error.name) ? 'full' : 'unavailable')
  }
}

export async function readFile(path: string): Promise<Outcome<{ file: Blob }, 'missing' | 'unavailable'>> {
  try {
    const entry = held.get(path) ?? (await inStore<Entry | undefined>('readonly', (files) => files.get(path)))
    if (!entry) return refused('missing')
    const { content, type } = entry
    return { ok: true, file: content instanceof Blob ? content : new Blob([content], { type }) }
  } catch {
    return refused('unavailable')
  }
}

export async function removeFile(path: string) {
  held.delete(path)
  await inStore('readwrite', (files) => files.delete(path)).catch(() => undefined)
}

const inFolder = (folder: Folder) => IDBKeyRange.bound(`${folder}/`, `${folder}0`, false, true)

/** Removes the files of a folder that were saved before the time given. */
export async function removeOlder(folder: Folder, time: number) {
  letGo(folder, time)
  await inStore('readwrite', (files) => {
    const search = files.openCursor(inFolder(folder))
    search.onsuccess = () => {
      const found = search.result
      if (!found) return
      if ((found.value as Entry).savedAt < time) found.delete()
      found.continue()
    }
    return search
  }).catch(() => undefined)
}

/** Returns how many there were. Doesn't look at them: Chromium would keep their room until it has forgotten them. */
export function removeAll(folder: Folder) {
  letGo(folder)
  return inStore('readwrite', (files) => {
    const count = files.count(inFolder(folder))
    files.delete(inFolder(folder))
    return count
  }).catch(() => 0)
}

/** An address to show or play the file by, empty when there is no such file. Valid until its owner closes. */
export async function fileAddress(path: string, owner: Owner) {
  const found = await readFile(path)
  if (!found.ok) return ''
  const address = URL.createObjectURL(found.file)
  owner.whenClosed(() => URL.revokeObjectURL(address))
  return address
}

/** The content as Base64 text, without the prefix of a data address. */
export const asBase64 = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result).replace(/^.*?,/, ''))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })

/** Removes all that the user has photographed, chosen or downloaded to read. */
export function removeUserFiles() {
  for (const folder of ['gallery', 'camera', 'picked', 'documents'] as const) void removeAll(folder)
}
