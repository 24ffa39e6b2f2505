import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { BackendReply, StateReply } from '@/core/replies'
import { settings } from '@/core/settings'
import type { FaqReply, SignInReply, VisitorAccount } from './records'

// Joined at the moment of the call to the `gudoapiurl` of the signed-in user's own entry.
export const PARTNER_VALIDATE = '/moru/v1/get/validate/information/list?format=json'
export const PARTNER_VALIDATE_COMMIT = '/moru/v1/post/validate/information?format=json'

export const useAccountEndpoints = defineEndpoints(({ BASE_COMMON_URL, KIVO_API_URL, KIVO_FAQ_API_URL }) => ({
  // The user centre
  LOGIN_URL: at<SignInReply>(BASE_COMMON_URL, '/moru/v1/put/user/login?format=json'),
  GET_VRECODE_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/get/sms/validatecode?format=json'),
  VALIDATE_VALUDATE_CODE: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/sms/validatecode?format=json'),
  SET_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/post/user/password?format=json'),
  FORGOT_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/user/forgot/password?format=json'),
  MODIFY_PASSWORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/put/user/modify/password?format=json'),
  REGISTER_URL: at<SignInReply>(BASE_COMMON_URL, '/moru/v1/post/user/register?format=json'),
  PARTNER_RECORD_URL: at<StateReply>(BASE_COMMON_URL, '/moru/v1/post/user/oauth?format=json'),
  HEAD_PHOTO_URL: at<StateReply<string>>(BASE_COMMON_URL, '/moru/v1/post/user/headphoto?format=json'),
  LOGOFF_URL: at<StateReply>(BASE_COMMON_URL, '/moru/post/user/logoff/v1?format=json'),

  // Visitor accounts
  KIVO_LOGIN_API: at<BackendReply<VisitorAccount>>(KIVO_API_URL, 'api/v1/user/login'),
  KIVO_REGISTER_API: at<BackendReply<VisitorAccount>>(KIVO_API_URL, 'api/v1/user/save'),
  KIVO_RESET_PWD_API: at<BackendReply>(KIVO_API_URL, 'api/v1/user/update'),
  KIVO_DELETE_USER_API: at<BackendReply>(KIVO_API_URL, 'api/v1/user/delete'),

  // Feedback and help
  KIVO_POST_REBACK_API: at<BackendReply>(KIVO_API_URL, 'api/v1/feedback/save'),
  KIVO_FAQ_LIST_API: at<FaqReply>(KIVO_FAQ_API_URL, 'v1/getfaqlist'),

  // Outside the platform
  YTX_PROFILE_URL: settings().outside.YTX_PROFILE_URL,
  ANDROID_IMG_URL: settings().outside.ANDROID_IMG_URL,
  IOS_IMG_URL: settings().outside.IOS_IMG_URL,
}))
