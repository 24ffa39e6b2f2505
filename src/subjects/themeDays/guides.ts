/*
 * Holds the texts of the guides that introduce the theme day pages, and picks the one that suits a
 * page. Each guide carries its slides together with the storage key that marks it as read and, for
 * some, the window to tell at the end. A page asks by number; for the detail page the choice also
 * depends on whether a summary is shown and on the user's role.
 */
import type { IconName } from '@/components/icons'
import { isPartyAdmin } from '@/core/roles'

interface Slide {
  title: string
  tips: [icon: IconName, name: string, text: string][]
}

interface Guide {
  /** Key in local storage, set once the guide has been read. */
  mark: string
  /** The window that is told when the user has finished the guide. */
  tells?: string
  /**
   * Shown content is grouped by slide, so one guide may have several, as the one for summaries
   * does.
   */
  slides: Slide[]
}

/**
 * The numbers are keys of the table below, except 4 for the detail page, which has no entry there.
 */
export const [HOME_GUIDE, LIST_GUIDE, PLAN_GUIDE, DETAIL_GUIDE, RANK_GUIDE] = [1, 2, 3, 4, 5]

const guide = (mark: string, tells: string | undefined, ...slides: Slide[]): Guide => ({
  mark,
  tells,
  slides,
})

const GUIDES: Record<number, Guide> = {
  [HOME_GUIDE]: guide('user_cache_ztdr_home', 'ztdr_parent', {
    title: '主题党日',
    tips: [
      ['party', '本支部', '查看本支部的活动通知、纪要和计划'],
      ['calendar', '近日动态', '看看各支部最近开展了哪些活动'],
      ['trophy', '活跃排行', '了解哪些支部的活动最受关注'],
    ],
  }),
  [LIST_GUIDE]: guide('user_cache_ztdr_list', 'my_branch_ztdr_parent', {
    title: '组织一次主题党日',
    tips: [
      ['calendar', '先定计划', '点击右上角“计划”，安排每月的主题'],
      ['edit', '再发通知', '点击右下角按钮发布，参会人员会收到消息'],
      ['picture', '最后写纪要', '活动开始后，在详情页发布纪要和照片'],
    ],
  }),
  [PLAN_GUIDE]: guide('user_cache_ztdr_plan', 'my_branch_plan_parent', {
    title: '活动计划',
    tips: [
      ['calendar', '切换年份', '点击右上角年份，查看去年或明年的计划'],
      ['edit', '新增计划', '点击右下角按钮；发通知时可直接关联'],
      ['lock', '修改计划', '计划下已有通知时，不能编辑或删除'],
    ],
  }),
  [RANK_GUIDE]: guide('user_cache_ztdr_rank', 'active_branch_list', {
    title: '活跃支部',
    tips: [
      ['trophy', '支部排名', '每个支部下方是活动的点赞数和浏览数'],
      ['eye', '互相学习', '点击支部名称，查看该支部的主题党日'],
    ],
  }),
}

const NOTICE_GUIDE = guide('user_cache_ztdr_detail_tongZhi', undefined, {
  title: '活动当天',
  tips: [
    ['code', '扫码签到', '点击二维码可放大、保存，请参会人员扫描'],
    ['users', '补签和请假', '点击“查看更多”，为未签到的党员办理'],
    ['edit', '发布纪要', '活动开始后，点击右上角“发布活动纪要”'],
  ],
})

const SUMMARY_GUIDE = guide(
  'user_cache_ztdr_detail_jiYao',
  undefined,
  {
    title: '活动纪要',
    tips: [
      ['like', '点赞', '为喜欢的活动点赞，再点一次取消'],
      ['share', '分享', '点击右上角，把活动分享给朋友'],
    ],
  },
  {
    title: '照片和签到',
    tips: [
      ['picture', '活动相册', '点击照片，可以放大和保存'],
      ['chart', '签到情况', '点击饼状图，查看已签到和未签到的名单'],
    ],
  },
)

/** Members have no guide to a notice: it explains what only administrators see. */
export function guideFor(type: number, jiYao?: boolean) {
  // A number without an entry gives undefined, so a caller has to expect that there is no guide.
  if (type !== DETAIL_GUIDE) return GUIDES[type]
  // The role matters just for a notice: a summary has the same guide for everyone, and leaving out
  // `jiYao` counts as a notice.
  return jiYao ? SUMMARY_GUIDE : isPartyAdmin() ? NOTICE_GUIDE : undefined
}
