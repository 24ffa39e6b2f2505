/*
 * Defines the addresses and reply types of the notice requests. They spread over three bases: the
 * message centre, the general service and the upload service. The types given here decide what
 * callers such as the list, the form and the file uploads may read from an answer.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { DataReply, StateReply } from '@/core/replies'
import type { NoticeDetail, NoticeMessage, NoticeTopicSummary, NoticeLine } from './records'

export const useNoticeEndpoints = defineEndpoints(
  ({ GUDO_API_URL, BSASE_URL_NOTICE, MIC_BASE_UPLOAD_URL }) => {
    // Puts the common path in front and wraps the payload type: `centre<number>('unReadCount')` is
    // `/message/center/unReadCount` with a number as its data. Without a type argument the payload
    // is unknown, which suits calls that only check for success.
    const centre = <Data>(path: string) => at<DataReply<Data>>(BSASE_URL_NOTICE, `/message/center/${path}`)
    return {
      // Message centre
      GET_NOTICE_LIST_ALL: centre<NoticeTopicSummary[]>('fetch'),
      GET_NOTICE_LIST: centre<{ Data: NoticeMessage[] }>('topic/fetch'),
      NOTICE_DETAIL: centre<NoticeDetail>('detail'),
      READ_NOTICE: centre('read/mark'),
      UNREAD_COUNT: centre<number>('unReadCount'),
      PUBLISH_NOTICE: centre('send'),
      NOTICE_DELETE: centre('remove'),
      /** Tells members of a new meeting or theme day. */
      SHYK_SAME_TO_NOTICE: at<StateReply>(GUDO_API_URL, '/moru/v1/post/custom/notice/push?format=json'),

      // The files of a notice
      NOTICE_UPLOAD_URL: at<DataReply<{ Url?: string }[]>>(MIC_BASE_UPLOAD_URL, '/upload/file'),
      NOTICE_DELETE_URL: at<DataReply>(MIC_BASE_UPLOAD_URL, '/file/delete'),

      // The older store of branch notices
      customNoticeList: at<StateReply<unknown, NoticeLine>>(
        GUDO_API_URL,
        '/moru/v1/get/custom/notice/users/list?format=json',
      ),
    }
  },
)
