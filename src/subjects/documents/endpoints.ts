/*
 * Defines the addresses of the document services, each typed with the reply expected from it.
 * Listing, publishing, deleting and uploading share one base URL, while study summaries go to the
 * other. Both base URLs are handed in by `defineEndpoints`, so no host is written here.
 */
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type { UploadReply } from '@/core/uploads'
import { at } from '@/runtime/address'
import type { PartyDocumentItem } from './records'

export const useDocumentEndpoints = defineEndpoints(({ MORU_GUDO_API_URL, KIVO_API_URL }) => ({
  DOCUMENT_API: at<StateReply<unknown, PartyDocumentItem>>(
    MORU_GUDO_API_URL,
    '/moru/v1/get/documentdetail/list?format=json',
  ),
  POST_PARTY_DOC_API: at<StateReply>(
    MORU_GUDO_API_URL,
    '/moru/v1/post/detaildocument/paytymember?format=json',
  ),
  DELETE_PARTY_DOC_API_URL: at<StateReply>(MORU_GUDO_API_URL, '/moru/v1/delete/document/guid?format=json'),
  wjxxAccessoryUpload: at<UploadReply>(
    MORU_GUDO_API_URL,
    '/moru/v1/post/egovgudo/uploads/stream/attachment/list?format=json',
  ),
  KIVO_POST_DOC_XD_API: at<DataReply>(KIVO_API_URL, 'api/v1/studyexperience/save'),
}))
