/*
 * Binds the three requests of SMS mobilisation to their services: texting party members goes
 * through `GUDO_API_URL`, while listing contact groups and texting one of them go through
 * `RUTZ_API_URL`.
 */
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { ContactGroup } from './records'

export const useMobilisationEndpoints = defineEndpoints(({ GUDO_API_URL, RUTZ_API_URL }) => ({
  POST_DXDY_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partymobilize?format=json'),

  // The service platform's address books
  ORG_ZHFW_API: at<StateReply<unknown, ContactGroup>>(
    RUTZ_API_URL,
    '/moru/get/contact/group/list?format=json',
  ),
  POST_DXDY_ZHFW_API: at<StateReply>(RUTZ_API_URL, '/moru/post/contact/group/sms?format=json'),
}))
