import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type SentFile } from './call'
import { seed } from './world'

/** Files that were sent in, by the name under which they are served. */
export const useUploads = seed(() => new Map<string, SentFile>())

/** Keeps the file and describes it as the upload services do. */
export function keepFile(call: Call, file: SentFile | undefined) {
  if (!file?.bytes.length) throw new Refusal('文件不能为空')
  const type = /\.(\w+)$/.exec(file.name)?.[1]?.toLowerCase() ?? ''
  const id = randomUUID()
  const stored = type ? `${id}.${type}` : id
  useUploads(call.world).set(stored, file)
  return {
    FileID: id,
    FileName: file.name,
    FileUrl: `${call.base}/files/uploads/${stored}`,
    FileType: type,
    RelativeUrl: `/uploads/${stored}`,
    FileSize: file.bytes.length,
  }
}

/** The address of one of the sandbox's pictures; other addresses stay as they are. */
export const pictureUrl = (call: Call, name: string) =>
  !name || /^(http|\/)/.test(name) ? name : `${call.base}/files/pictures/${name}`

/** Files with the addresses under which they are served. */
export const served = <File extends { FileUrl: string }>(call: Call, files: File[]) =>
  files.map((file) => ({ ...file, FileUrl: pictureUrl(call, file.FileUrl) }))
