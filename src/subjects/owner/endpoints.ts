import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import { settings } from '@/core/settings'
import type { FaqReply } from './records'

// Paths below the `gudoapiurl` in the signed-in user's own record
export const PARTNER_VALIDATE = '/moru/v1/get/validate/information/list?format=json'
export const PARTNER_VALIDATE_COMMIT = '/moru/v1/post/validate/information?format=json'

export const useOwnerEndpoints = defineEndpoints(({ BASE_COMMON_URL, KIVO_API_URL, KIVO_FAQ_API_URL }) => ({
  // The user's own record
  PARTNER_RECORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/post/user/oauth?format=json'),
  HEAD_PHOTO_URL: at<StateReply<string>>(BASE_COMMON_URL, '/moru/v1/post/user/headphoto?format=json'),
  YTX_PROFILE_URL: settings().outside.YTX_PROFILE_URL,

  // Feedback and help
  KIVO_POST_REBACK_API: at<DataReply>(KIVO_API_URL, 'api/v1/feedback/save'),
  KIVO_FAQ_LIST_API: at<FaqReply>(KIVO_FAQ_API_URL, 'v1/getfaqlist'),

  // Pictures of the QR codes for sharing the app
  ANDROID_IMG_URL: settings().outside.ANDROID_IMG_URL,
  IOS_IMG_URL: settings().outside.IOS_IMG_URL,
}))
