/*
 * Fills each member's notice centre with branch notices, meeting messages and system messages.
 * inboxOf first collects drafts without owner or state, then adds id, recipient and read flag in
 * one pass. That pass depends on the order of the drafts, so each topic must be listed newest
 * first.
 */
import { DAY, HOUR, seed, type World } from '../frame/world'
import { digest, guid } from './identifiers'
import { useMeetings } from './meetings'
import { allMembers, globalId, type MemberPerson } from './people'

/** A message in one member's notice centre. */
export interface Message {
  /**
   * Made from the branch and the place in the inbox, so members of one branch share ids; `to`
   * tells their messages apart.
   */
  id: string
  /** The member's global id. */
  to: string
  topic: 'customNotice' | 'meeting' | 'system'
  /** Its classification: "shyk", "ztdr" … */
  type: string
  title: string
  /** What it is about: the meeting, the theme day. */
  foreignId: string
  issued: number
  read: boolean
  /** What a message without a page of its own says. Files are addresses, or names of the sandbox's pictures. */
  body?: { content: string; publisher?: string; pictures?: string[]; files?: { Url: string; Name: string }[] }
}

const NOTICES = [
  '本周五下午两点在党群服务中心开展冬季学习，请大家提前阅读学习计划。\n因事不能参加的，请向党小组长请假。',
  '请各位党员于本月二十日前交纳党费，可在手机上直接办理。',
  '周六上午清理河道两岸杂物，欢迎报名，工具由村里统一准备。',
  '年度民主评议即将开始，请大家认真准备个人总结。',
  '近日气温骤降，请各位走访所联系的独居老人，查看取暖安全。',
  '农家书屋新到一批图书，欢迎前来借阅。',
  '外出务工的党员请于月底前向支部报告近况。',
  '镇卫生院下周二来村免费体检，请转告身边群众。',
  '三季度党务公开内容已张贴，如有意见请向纪检委员反映。',
  '秋收互助队开始报名，有农机的同志请优先参加。',
  '请核对本人的党员信息，手机号有变动的请及时更新。',
]

type Draft = Omit<Message, 'id' | 'to' | 'read'>

/** A member's messages. The newest of each topic is unread. */
function inboxOf(world: World, person: MemberPerson, publisher?: string): Message[] {
  const now = world.now()
  const { branch } = person.member
  // The whole text serves as the title too. These messages refer to nothing, hence the empty
  // foreignId, and carry a body instead.
  const notices = NOTICES.map((content, order): Draft => ({
    topic: 'customNotice',
    type: 'branchNotice',
    title: content,
    foreignId: '',
    issued: now - 3 * HOUR - order * 4 * DAY,
    body: {
      content,
      publisher,
      ...(order === 0 && {
        pictures: ['room-1.jpg'],
        files: [{ Url: 'study-plan.pdf', Name: '冬季学习计划.pdf' }],
      }),
    },
  }))
  const about = (type: string, title: string, foreignId: string, days: number): Draft => ({
    topic: type.startsWith('lddy') ? 'system' : 'meeting',
    type,
    title,
    foreignId,
    issued: now - days * DAY - HOUR,
  })
  // Branches are compared as objects, so a copy of a branch would match no meeting. The two taken
  // are the first in the seed's order, not the next to start.
  const meetings = useMeetings(world)
    .filter((meeting) => meeting.branch === branch)
    .slice(0, 2)
    .map((meeting, order) => about('shyk', meeting.title, meeting.guid, order + 1))
  // The topic has to be set after the spread, because `about` gives "meeting" to types that don't
  // start with "lddy".
  const system = (title: string, days: number): Draft => ({
    ...about('system', title, '', days),
    topic: 'system',
    body: { content: `<p>${title}</p><p>如有疑问，请在“我的”页面联系客服。</p>` },
  })
  // The administrator's extra message comes last so that it doesn't shift the places, and thereby
  // the ids, of the others.
  const all = [
    ...notices,
    ...meetings,
    about('ztdr', '本月主题党日活动已发布，请按时参加', guid(`theme day ${branch.OrganizID} 1`), 3),
    about('gljzzshh', '行业党委组织生活会通知', guid('sector meeting'), 6),
    about('shyk', '研究村道路灯维修', guid('cancelled meeting'), 8),
    system('平台将于本周日零时至六时升级维护，期间暂停服务。', 2),
    system('欢迎使用网上党支部，支部的通知和会议都会送到这里。', 60),
    ...(person.member.administrator ? [about('lddy_js', '曾慧敏申请流入本支部', guid('transfer'), 70)] : []),
  ]
  // `find` returns the first draft of the topic, and only that one stays unread.
  return all.map((draft, order) => ({
    ...draft,
    id: digest(`message ${branch.OrganizID} ${order}`),
    to: globalId(person),
    read: all.find(({ topic }) => topic === draft.topic) !== draft,
  }))
}

/** The newest of each member and topic first. */
export const useMessages = seed((world): Message[] => {
  const members = allMembers(world)
  return members.flatMap((person) => {
    // Undefined when the branch has no administrator; otherwise the notices carry a global id, not
    // a name.
    const publisher = members.find(
      ({ member }) => member.branch === person.member.branch && member.administrator,
    )
    return inboxOf(world, person, publisher && globalId(publisher))
  })
})
