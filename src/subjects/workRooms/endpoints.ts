/*
 * Typed addresses of the requests for work rooms, their members, letters, developments and
 * notices, all under `requestUrl`. Most are built by a small helper, and the reply types fix what
 * its readers get as entity and as rows.
 */
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import { at } from '@/runtime/address'
import type { WorkRoom, WorkRoomDevelopment, WorkRoomLetter, WorkRoomMember, WorkRoomNotice } from './records'

export const useRoomEndpoints = defineEndpoints(({ requestUrl }) => {
  // Puts the common prefix and the query around a path: 'get/workroom/delete' becomes
  // '/moru/v1/get/workroom/delete?format=json'. A path must therefore start without a slash and
  // without the version.
  const api = <One = unknown, Row = unknown>(path: string) =>
    at<StateReply<One, Row>>(requestUrl, `/moru/v1/${path}?format=json`)
  // The first two addresses bypass the helper and so carry no `format` query. In the room list the
  // entity is the user's own room and the rows are the rooms of the district, hence `WorkRoom`
  // twice.
  return {
    // Rooms
    workroomList: at<StateReply<WorkRoom, WorkRoom>>(requestUrl, '/moru/v1/get/workroom/list'),
    applyForWorkroom: at<StateReply>(requestUrl, '/moru/v1/post/workroom/add'),
    workroomEdit: api('get/workroom/edite'),
    workroomDelete: api('get/workroom/delete'),

    // Members
    GET_WORK_ROOM_MEMBERLIST_API: api<{ EnterList?: WorkRoomMember[]; Right?: number | string }>(
      'get/workroom/enterlist',
    ),
    ADD_WORK_ROOM_MEMBER_API: api('post/workroom/enter/add'),
    CHECK_WORK_ROOM_MEMBER_API: api('post/workroom/enter/check'),
    UPDATE_WORK_ROOM_MEMBER_API: api('post/workroom/enter/edite'),

    // Letters
    POST_MESSAGE_WORK_ROOM_API: api('post/workroom/milbox/add'),
    REPLY_MESSAGE_WORK_ROOM_API: api('post/workroom/milbox/rep'),
    GET_WORK_ROOM_MESSAGE_LIST_API: api<unknown, WorkRoomLetter>('get/workroom/milbox/list'),
    QUERY_WORK_ROOM_MESSAGE_LIST_API: api<unknown, WorkRoomLetter>('get/workroom/milbox/querylist'),
    GET_WORK_ROOM_MESSAGE_DETAIL_API: api<WorkRoomLetter>('get/workroom/milbox/detail'),

    // Developments
    GET_WORK_ROOM_DEVELOPMENTS_LIST_API: api<unknown, WorkRoomDevelopment>('get/workroom/dynamic/list'),
    GET_WORK_ROOM_DEVELOPMENTS_DTAIL_API: api<WorkRoomDevelopment>('get/workroom/dynamic/detail'),
    POST_WORK_ROOM_DEVELOPMENTS_API: api('post/workroom/dynamic/add'),
    POST_WORK_ROOM_UPDATE_API: api('post/workroom/dynamic/update'),
    POST_WORK_ROOM_DELETE_API: api('get/workroom/dynamic/delete'),

    // The user's own notices
    GET_WORK_ROOM_NOTICE_LIST_API: api<unknown, WorkRoomNotice>('get/workroom/msgbox/list'),
    DEL_WORK_ROOM_NOTICE_API: api('get/workroom/msgbox/delete'),
  }
})
