import { at } from '@/runtime/address'
import { defineEndpoints } from './endpoints'
import type { StateReply } from './replies'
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

export type UploadReply = StateReply<unknown, FileEntity>

/** The caller appends its fields after "&". */
export const useUploadEndpoints = defineEndpoints(({ GUDO_API_URL, KIVO_UPLOAD_FILE_URL }) => ({
  UPLOAD_IMG_API: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/img/list?format=json'),
  UPLOAD_IMG_API_STREAM: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/stream/img/list?format=json'),
  accessoryUpload: at<UploadReply>(GUDO_API_URL, '/moru/v1/post/uploads/stream/attachment/list?format=json'),
  KIVO_UPLOAD_FILE_API: at<StateReply>(
    KIVO_UPLOAD_FILE_URL,
    `kovi/post/upload?format=json&token=${settings().tokens.KIVO_TOKEN}`,
  ),
}))
