/**
 * Lists a room's tabs in order, each with its label, icon and page, as read-only literals.
 */
export const roomTabs = [
  { label: '代表成员', icon: 'users', page: 'party/party_v2/work_room/room_member_index' },
  { label: '工作动态', icon: 'newspaper', page: 'party/party_v2/work_room/room_developments_index' },
  { label: '受理查询', icon: 'search', page: 'party/party_v2/work_room/room_search_index' },
] as const
