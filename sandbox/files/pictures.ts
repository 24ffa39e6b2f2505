/*
 * Reads pictures, sound, video and PDFs from one folder for this route and those of other
 * services.
 */
import { readFile } from 'node:fs/promises'
import { Sent, type Routes } from '../frame/call'

const TYPES: Record<string, string> = {
  jpg: 'image/jpeg',
  pdf: 'application/pdf',
  mp3: 'audio/mpeg',
  mp4: 'video/mp4',
}

/** One of the sandbox's own files, by its plain name. */
export async function readPicture(name = '') {
  const type = TYPES[name.split('.')[1] ?? '']
  // The pattern admits one name and one extension, so a slash ends in the 404, as does a failed
  // read.
  const bytes =
    type && /^[\w-]+\.\w+$/.test(name) && (await readFile(`sandbox/pictures/${name}`).catch(() => undefined))
  return type && bytes ? new Sent(type, bytes) : new Sent('text/plain', 'No such file', 404)
}

export const routes: Routes = {
  '/pictures/:name': ({ params }) => readPicture(params.name),
}
