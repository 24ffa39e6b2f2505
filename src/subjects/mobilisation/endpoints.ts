import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { ContactGroup } from './records'

/** The service platform's address books. */
export const useContactEndpoints = defineEndpoints(({ RUTZ_API_URL }) => ({
  ORG_ZHFW_API: at<StateReply<unknown, ContactGroup>>(
    RUTZ_API_URL,
    '/moru/get/contact/group/list?format=json',
  ),
  POST_DXDY_ZHFW_API: at<StateReply>(RUTZ_API_URL, '/moru/post/contact/group/sms?format=json'),
}))
