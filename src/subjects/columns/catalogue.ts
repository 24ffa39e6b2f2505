/*
 * Defines the app's columns once, as a table whose keys let other code name a column, and as the
 * list that the search goes through. Both hold the same objects, so a column from the list can be
 * compared with one from the table by identity.
 */
import type { IconName } from '@/components/icons'
import type { PagePath } from '@/runtime/pages'

/** A column of the app, with the lowest roles that may open it. */
export interface Column {
  /**
   * The search opens a column by this text and takes the first match, so two columns must not
   * share a name.
   */
  ColumnName: string
  /** Empty when the name leads to one of several pages. */
  ColumnUrl: PagePath | ''
  PartyRole: number
  RUTZRole: number
  icon: IconName
}

/**
 * The type parameter keeps the literal path, so the compiler can tell columns with a page from
 * those with ''. Roles left out are 0: `activities` requires party role 2 and no platform role.
 */
const column = <Url extends Column['ColumnUrl']>(
  ColumnName: string,
  ColumnUrl: Url,
  icon: IconName,
  PartyRole = 0,
  RUTZRole = 0,
): Column & { ColumnUrl: Url } => ({ ColumnName, ColumnUrl, PartyRole, RUTZRole, icon })

/** The search lists its results in this order. */
export const columns = {
  openness: column('党务公开', 'party/dwgk_list', 'eye'),
  meetings: column('三会一课', '', 'users'),
  votes: column('网上投票箱', 'party/party_v2/online_vote/online_vote_main', 'vote'),
  documents: column('文件学习', 'party/gwyd_list', 'document'),
  headlines: column('先锋头条', 'home/xftt/xftt_list_main', 'star'),
  newspaper: column('先锋手机报', 'home/xfsjb/xfsjb_list_main', 'newspaper'),
  smartLife: column('智慧生活', 'service/v2/life_services_main', 'home'),
  lessons: column('微党课', 'party/party_v2/micro_party_class/micro_party_class_index', 'video'),
  activities: column('组织活动', 'party/activities/activities_list_main', 'party', 2),
  charity: column('先锋公益', 'service/v2/xfpublic_main', 'heart'),
  tests: column('微测试', 'party/party_v2/micro_party_wcs/wcs_list_main', 'edit', 2),
  workRooms: column('党代表工作室', 'party/party_v2/work_room/work_room_main', 'user', 2, 2),
  points: column('党员积分', '', 'trophy', 2),
}

export const routerList: Column[] = Object.values(columns)

export const recommandList = [columns.headlines, columns.newspaper, columns.smartLife, columns.lessons]
