import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type { SystemUrlList } from '@/core/services'
import type { AppUpdateInfo } from './records'

export const useShellEndpoints = defineEndpoints(({ BASE_COMMON_URL, APPAPI_URL, KIVO_API_URL }) => ({
  GET_SYSTEMURL_URL: at<StateReply<SystemUrlList>>(BASE_COMMON_URL, '/moru/v1/get/system/list?format=json'),
  POST_DEVICE_URL: at<StateReply>(APPAPI_URL, '/v1/post/startup'),
  KIVO_CHECK_UPDATE_ANDROID_API: at<DataReply<AppUpdateInfo>>(KIVO_API_URL, 'api/v1/app/checkUpdate'),
}))
