import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type { Vote } from './records'

export const useNoticeEndpoints = defineEndpoints(({ GUDO_API_URL, requestUrl, BSASE_URL_NOTICE }) => ({
  // Message centre
  UNREAD_COUNT: at<DataReply<number>>(BSASE_URL_NOTICE, '/message/center/unReadCount'),
  NOTICE_DELETE: at<DataReply>(BSASE_URL_NOTICE, '/message/center/remove'),
  /** Tells members of a new meeting or theme day. */
  SHYK_SAME_TO_NOTICE: at<StateReply>(GUDO_API_URL, '/moru/v1/post/custom/notice/push?format=json'),

  // Branch notices
  customNoticePublish: at<StateReply>(GUDO_API_URL, '/moru/v1/post/custom/notice/add?format=json'),
  customNoticeModify: at<StateReply>(GUDO_API_URL, '/moru/v1/post/custom/notice/edite?format=json'),
  customNoticeList: at<StateReply>(GUDO_API_URL, '/moru/v1/get/custom/notice/users/list?format=json'),

  // Votes
  voteList: at<StateReply<unknown, Vote>>(GUDO_API_URL, '/moru/v1/get/vote/list'),
  voteDetail: at<StateReply>(GUDO_API_URL, '/moru/v1/get/vote/id'),
  votePublish: at<StateReply>(GUDO_API_URL, '/moru/v1/post/vote'),
  voteVoting: at<StateReply>(GUDO_API_URL, '/moru/v1/post/vote/id'),
  voteVotedList: at<StateReply>(GUDO_API_URL, '/moru/v1/get/vote/record/list'),
  voteDelete: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/vote/id'),

  // Work rooms
  workroomList: at<StateReply>(requestUrl, '/moru/v1/get/workroom/list'),
  applyForWorkroom: at<StateReply>(requestUrl, '/moru/v1/post/workroom/add'),
  workroomEdit: at<StateReply>(requestUrl, '/moru/v1/get/workroom/edite?format=json'),
  workroomDelete: at<StateReply>(requestUrl, '/moru/v1/get/workroom/delete?format=json'),
}))
