import { type Address, at } from '@/runtime/address'
import { type Outcome, refused } from '@/runtime/outcome'
import type { Fields } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { defineEndpoints } from './endpoints'
import { SIGN_IN_AGAIN } from './messages'
import { type StateReply, UNKNOWN_CALLER, codeOf, listed } from './replies'
import { useServices } from './services'
import { settings } from './settings'

/** An uploaded picture or attachment, as posts carry it. */
export interface FileEntity {
  FileID: string
  FileName: string
  FileUrl: string
  FileType: string
  RelativeUrl: string
  FileSize?: number
}

/** An uploaded file as the app's own upload service tells it. */
export interface BackendUploadedFile {
  FileID: string
  FileName: string
  FilePath: string
  FileSuffix: string
  SavePath: string
}

export type UploadReply = StateReply<unknown, FileEntity>

export const useUploadEndpoints = defineEndpoints(({ GUDO_API_URL, KIVO_UPLOAD_FILE_URL }) => ({
  UPLOAD_IMG_API: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/img/list?format=json'),
  UPLOAD_IMG_API_STREAM: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/stream/img/list?format=json'),
  accessoryUpload: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/stream/attachment/list?format=json'),
  KIVO_UPLOAD_FILE_API: at<StateReply<unknown, BackendUploadedFile>>(
    KIVO_UPLOAD_FILE_URL,
    `kovi/post/upload?format=json&token=${settings().tokens.KIVO_TOKEN}`,
  ),
}))

const UPLOADED = '成功'

/** A large file takes long on a poor network, and may arrive twice: only what is posted later names it. */
export const UPLOADING = { timeout: 0, again: true }

/** Sends a file to a service. Answers with its record there; a refusal with the service's own text, if it has one. */
export type Upload = (file: Blob, name: string) => Promise<Outcome<{ entity: FileEntity }, string>>

/** A record with the fields that posts carry: a service may return more. */
export const imgEntity = ({ FileID, FileName, FileUrl, FileType, RelativeUrl }: FileEntity): FileEntity => ({
  FileID,
  FileName,
  FileUrl,
  FileType,
  RelativeUrl,
})

export const accEntity = (row: FileEntity): FileEntity => ({ ...imgEntity(row), FileSize: row.FileSize })

/** Uploads a file as most services take it: alone, in the part of the given name. */
export function uploadTo<Row>(
  win: Pick<PageWindow, 'request'>,
  address: Address<StateReply<unknown, Row>>,
  query: Fields,
  part: string,
  describe: (row: Row, file: Blob) => FileEntity,
): Upload {
  return async (file, name) => {
    const answer = await win.request(address, { query, parts: { [part]: [name, file] }, ...UPLOADING })
    if (codeOf(answer) === UNKNOWN_CALLER) return refused(SIGN_IN_AGAIN)
    if (!answer.ok) return refused('')
    const { StateInfo = '', EntityListT } = answer.body
    if (StateInfo !== UPLOADED) return refused(StateInfo)
    const [row] = listed(EntityListT)
    return row ? { ok: true, entity: describe(row, file) } : refused('')
  }
}

/** The party-branch service's uploads, used by most forms. */
export function useUploads() {
  const win = useWindow()
  const Token = useServices().LOGIN_TOKEN
  const { UPLOAD_IMG_API_STREAM, accessoryUpload } = useUploadEndpoints()
  const images = { Token, FolderName: 'images' }
  const accessory = { Token, FolderName: 'accessory' }
  return {
    uploadImg: uploadTo(win, UPLOAD_IMG_API_STREAM, images, 'FileName', (row) => row),
    uploadAcc: uploadTo(win, accessoryUpload, accessory, 'AccessoryName', accEntity),
  }
}
