import type { IconName } from '@/components/icons'
import { settings } from '@/core/settings'

/** The address of an outside page, by its name in the settings. */
export const linkTo = (name: string) => settings().lifeServices.links[name]

/** The province's query pages, with the short label and icon of those that the life services show first. */
export const queryLinks: [name: string, title: string, icon?: IconName, label?: string][] = [
  ['GAOKAO_CHENGJI', '高考成绩查询', 'edit'],
  ['HUNYIN_DENGJI', '婚姻登记机关查询', 'heart'],
  ['JW_GAOKAO_LUQU', '岱州省普通高考录取查询', 'talent', '普通高考录取查询'],
  ['JIUZHU_GUANLI', '岱州省救助管理机构查询', 'home', '救助管理机构查询'],
  ['CHURUJING', '出入境证件办理进度查询', 'globe'],
  ['TOUZI_XIANGMU', '投资项目办件进度查询'],
  ['JW_CHENGREN_GK', '岱州省成人高考成绩查询'],
  ['JW_CHENGREN_LQ', '岱州省成人高考录取查询'],
  ['NASHUI_XINYONG', '纳税信用A级纳税人查询'],
  ['GONGCHENG_JIANSHE', '工程建设中标结果查询'],
  ['WEIFA_SHIXIN', '严重违法失信企业名单查询'],
  ['SHIPIN_SHENGCHAN', '食品生产许可获证企业查询'],
  ['GONGCHENG_JIANLI', '工程监理企业资质查询'],
  ['CEHUI_ZIZHI', '测绘单位资质信息查询'],
]

/** A row that leads to an insurer's or a carrier's page. */
export interface Link {
  /** Its address's name in the settings. */
  name: string
  title: string
  icon?: IconName
  terms?: string
  /** The highest sum insured. */
  cover?: string
  /** The page brings a title bar of its own. */
  ownBar?: boolean
}
