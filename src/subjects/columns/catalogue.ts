import type { IconName } from '@/components/icons'
import type { PagePath } from '@/runtime/pages'

/** A column of the app and the least roles that it asks for. */
export interface Column {
  ColumnName: string
  /** Empty when the name leads to one of several pages. */
  ColumnUrl: PagePath | ''
  PartyRole: number
  RUTZRole: number
  icon: IconName
}

const column = (
  ColumnName: string,
  ColumnUrl: Column['ColumnUrl'],
  icon: IconName,
  PartyRole = 0,
  RUTZRole = 0,
): Column => ({ ColumnName, ColumnUrl, PartyRole, RUTZRole, icon })

export const MEETINGS = '三会一课'
export const POINTS = '党员积分'

const headlines = column('先锋头条', 'home/xftt/xftt_list_main', 'star')
const newspaper = column('先锋手机报', 'home/xfsjb/xfsjb_list_main', 'newspaper')
const smartLife = column('智慧生活', 'service/v2/life_services_main', 'home')
const lessons = column('微党课', 'party/party_v2/micro_party_class/micro_party_class_index', 'video')

/** Searched, and found, in this order. */
export const routerList = [
  column('党务公开', 'party/dwgk_list', 'eye'),
  column(MEETINGS, '', 'users'),
  column('网上投票箱', 'party/party_v2/online_vote/online_vote_main', 'vote'),
  column('文件学习', 'party/gwyd_list', 'document'),
  headlines,
  newspaper,
  smartLife,
  lessons,
  column('组织活动', 'party/activities/activities_list_main', 'party', 2),
  column('先锋公益', 'service/v2/xfpublic_main', 'heart'),
  column('微测试', 'party/party_v2/micro_party_wcs/wcs_list_main', 'edit', 2),
  column('党代表工作室', 'party/party_v2/work_room/work_room_main', 'user', 2, 2),
  column(POINTS, '', 'trophy', 2),
]

export const recommandList = [headlines, newspaper, smartLife, lessons]
