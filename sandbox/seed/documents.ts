/*
 * Gives each base branch its own copy of twelve notices, newest first, along with the set of
 * people who have signed each one. Number, heading, files and age all follow from a title's place
 * in the list.
 */
import type { FileEntity } from '@/core/uploads'
import { DAY, seed } from '../frame/world'
import { ownFile } from './branch-news'
import { baseBranches, type Branch } from './branches'
import { guid } from './identifiers'
import { usePeople } from './people'
import { articleHtml } from './articles'

/** A document that members read and thereby sign. */
export interface PartyDocument {
  id: number
  guid: string
  branch: Branch
  title: string
  number: string
  heading: string
  content: string
  publisher: string
  time: number
  /** GUIDs of the members who must read it; everyone in the branch when empty. */
  readers: string[]
  /**
   * GUIDs of people, not Person objects. Each document gets a Set of its own, so signing one
   * leaves the others alone.
   */
  signed: Set<string>
  pictures: FileEntity[]
  attachments: FileEntity[]
  example: boolean
}

/**
 * Each must begin with 关于 and end with 的通知, because the text is built with slice(2, -3), which
 * cuts off exactly those characters. The last one becomes the example.
 */
const titles = [
  '关于开展冬季集中学习的通知',
  '关于做好困难党员走访慰问工作的通知',
  '关于召开年度组织生活会的通知',
  '关于加强冬季安全生产的通知',
  '关于报送党员学习情况的通知',
  '关于规范党费收缴工作的通知',
  '关于组织志愿服务活动的通知',
  '关于做好党员信息核对工作的通知',
  '关于推荐优秀党课的通知',
  '关于开展读书月活动的通知',
  '关于更新公开栏内容的通知',
  '关于开展民主评议党员工作的通知',
]

/** How many of the newest documents nobody has read yet. */
const UNREAD = 3

/**
 * Ids stay unique while there are at most 100 titles: branch 101 has 10100 to 10111.
 */
export const useDocuments = seed((world): PartyDocument[] =>
  baseBranches(world).flatMap((branch) =>
    titles.map((title, order) => ({
      id: branch.OrganizID * 100 + order,
      guid: guid(`document ${branch.OrganizID} ${order}`),
      branch,
      title: order === titles.length - 1 ? `【示例】${title}` : title,
      number: `云组发〔2026〕${titles.length - order}号`,
      heading: order % 3 === 2 ? '' : '中共清河县委组织部文件',
      content: articleHtml([
        '各党支部：',
        `现就${title.slice(2, -3)}有关事项通知如下：一是精心组织，明确责任到人；二是结合实际，注重实效；三是及时总结，按时报送。`,
        '请各支部于本月底前完成。',
      ]),
      publisher: '清河县委组织部',
      time: world.now() - 3_600_000 - order * 3 * DAY,
      readers: [],
      signed: new Set(order < UNREAD ? [] : usePeople(world).map((person) => person.guid)),
      pictures: order % 3 === 1 ? [ownFile('room-2.jpg', '会场.jpg')] : [],
      attachments: order % 4 === 0 ? [ownFile('study-plan.pdf', '冬季学习安排.pdf')] : [],
      example: order === titles.length - 1,
    })),
  ),
)
