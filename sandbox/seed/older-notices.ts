/*
 * Makes twelve meeting notices for every base branch, with page text, files and sign-ins already
 * filled in. The position of a title in the list decides nearly everything else: the date, the
 * pictures and attachments, who has signed in, and that the last one is the example. People come
 * from membersOf, so the keys of the sign-in map are the same objects that usePeople holds.
 */
import type { FileEntity } from '@/core/uploads'
import { DAY, seed } from '../frame/world'
import { articleHtml } from './articles'
import { ownFile } from './branch-news'
import { baseBranches, type Branch } from './branches'
import { membersOf, type Person } from './people'

/** A meeting at the older notice service: the whole branch is asked to it. */
export interface OlderNotice {
  guid: string
  branch: Branch
  themeDay: boolean
  title: string
  content: string
  place: string
  start: number
  end: number
  time: number
  pictures: FileEntity[]
  attachments: FileEntity[]
  signed: Map<Person, { time: number; place: string }>
  example: boolean
}

export const LENGTH = DAY / 12
const PLACE = '党群服务中心会议室'

const titles = [
  '讨论明年为民办实事项目',
  '“清洁家园”主题党日',
  '研究困难党员帮扶名单',
  '支部书记讲党课',
  '“重温入党誓词”主题党日',
  '第三季度支部党员大会',
  '讨论确定入党积极分子',
  '“走访老党员”主题党日',
  '部署秋季防火工作',
  '通报党费收缴情况',
  '半年工作总结会',
  '会议通知示例',
]

export const useOlderNotices = seed((world): OlderNotice[] =>
  baseBranches(world).flatMap((branch) => {
    const members = membersOf(world, branch.OrganizID)
    return titles.map((title, order) => {
      // Rounds up to a half hour at least 30 minutes ahead, then goes back nine days per position.
      // At 10:10 the first meeting is set for 11:00 and the second for nine days before that, so
      // only position 0 is still to come.
      const start = Math.ceil(world.now() / 1_800_000 + 1) * 1_800_000 - order * 9 * DAY
      // The first members are those to sign in as. They haven't signed in to the coming meeting yet.
      const present = order ? members.slice(0, -2) : members.slice(-3)
      return {
        guid: `notice-${branch.OrganizID}-${order}`,
        branch,
        themeDay: title.endsWith('主题党日'),
        title,
        content: articleHtml([
          `经支部委员会研究，定于近日组织“${title.replace(/[“”]/g, '')}”，现将有关事项通知如下。`,
          '一、请全体党员佩戴党员徽章，携带学习笔记，提前十分钟到场扫码签到。',
          '二、会前请走访联系户，收集群众的意见和建议，准备简短发言。',
          '三、确有特殊情况不能参加的，请提前向支部书记请假，会后安排补学。',
        ]),
        place: PLACE,
        start,
        end: start + LENGTH,
        time: start - 2 * DAY,
        pictures: order % 2 ? [] : [ownFile('room-1.jpg', '会场.jpg')],
        attachments: order % 3 ? [] : [ownFile('study-plan.pdf', '冬季学习安排.pdf')],
        signed: new Map(
          present.map((one, at) => [
            one,
            { time: Math.min(start, world.now()) - at * 60_000, place: at % 3 ? PLACE : '' },
          ]),
        ),
        example: order === titles.length - 1,
      }
    })
  }),
)
