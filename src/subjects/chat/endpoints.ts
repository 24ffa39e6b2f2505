import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { ImLoginInfo } from '@/core/records'
import type { DataReply } from '@/core/replies'
import type { YtxGroupInfo } from './records'

export const useChatEndpoints = defineEndpoints(({ IM_INDEX_URL, APPAPI_URL }) => ({
  // The web chat server
  CREATE_TEAMS: at(IM_INDEX_URL, '/createTeams'),
  IM_LOGIN: at<ImLoginInfo>(IM_INDEX_URL, '/login'),
  // The branch's group in the cloud chat
  GET_GROUP: at<DataReply<YtxGroupInfo[]>>(APPAPI_URL, '/app/apiv1/v5/im/get/group'),
}))
