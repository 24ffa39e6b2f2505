import { DAY, HOUR, seed, type World } from '../frame/world'
import { baseBranches, type Branch } from './branches'
import { guid } from './identifiers'
import { membersOf, type Person } from './people'

/** A participant's attendance, as the service numbers it. */
export const SIGNED = 1
export const RESIGNED = 2
export const ON_LEAVE = 3
export const ABSENT = 4

export interface Attendee {
  person: Person
  flag: number
  /** When they signed in, or sent their request. */
  time?: number
  leaveType?: string
  reason?: string
  /** The answer to a request: 0 none yet, 1 granted, -1 refused. */
  audit?: number
}

export interface Minutes {
  /** The form's own fields, under its names: `MeetingContent`, `Lecturer` … */
  fields: Record<string, unknown>
  /** Uploaded, or names of the sandbox's pictures. */
  photos: { FileUrl: string }[]
  observers: string[]
}

/** A meeting of a branch, from its notice to its minutes. */
export interface Meeting {
  guid: string
  branch: Branch
  /** "101" committee, "102" group, "103" general meeting, "104" lesson. */
  type: string
  title: string
  address: string
  start: number
  end: number
  posted: number
  /** Its path on the file server. */
  poster: string
  author: string
  attendees: Attendee[]
  minutes?: Minutes
  /** When it was moved to the recycle bin. */
  deleted?: number
  likes: Set<Person>
  clicks: number
  comments: { guid: string; author: Person; text: string; time: number }[]
}

export const MEETING_TYPES: Record<string, string> = {
  101: '支部委员会',
  102: '党小组会',
  103: '支部党员大会',
  104: '党课',
}

/** Minutes are archived this long after the meeting. */
export const ARCHIVED_AFTER = 60 * DAY

/** Title, type, hours from now to the start and, for a deleted one, the days since. */
const plan: [string, string, number, number?][] = [
  ['学习冬季农业生产政策', '103', 0.5],
  ['讨论困难家庭帮扶名单', '101', 2 * 24],
  ['开展“我为群众办实事”交流', '102', -3],
  ['党课：从身边小事做起', '104', -5 * 24],
  ['通报三季度党务工作', '103', -20 * 24],
  ['研究茶园改造方案', '101', -33 * 24],
  ['党课：讲好我们村的故事', '104', 5 * 24],
  ['商议春节走访慰问安排', '102', 9 * 24],
  ['部署冬季防火与安全巡查', '101', -0.5],
  ['党课：学党章 守党规', '104', -22],
  ['交流结对帮扶心得', '102', -48 * 24],
  ['上半年工作总结与民主评议', '103', -150 * 24],
  ['研究文化广场亮化工程', '101', -10 * 24, 3],
  ['秋收互助动员会', '103', -70 * 24, 45],
]

const TEMPLATES: Record<string, number> = { 101: 7, 102: 3, 103: 5, 104: 1 }

function attendee(person: Person, place: number, start: number, begun: boolean, settled: boolean): Attendee {
  const audit = settled ? 1 : 0
  if (place === 4)
    return {
      person,
      flag: ON_LEAVE,
      time: start - 10 * DAY,
      leaveType: '2',
      reason: '住院复查，无法到会。',
      audit,
    }
  if (!begun || place % 6 === 0) return { person, flag: ABSENT }
  if (place === 7)
    return { person, flag: RESIGNED, time: start + 600_000, reason: '到会时手机没电了。', audit }
  return { person, flag: SIGNED, time: start - place * 60_000 }
}

const minutesOf = (title: string, type: string, order: number): Minutes => ({
  fields: {
    MeetingContent:
      `<p>会议围绕“${title}”展开。支部书记通报了近期工作，带领全体党员重温了有关文件。</p>` +
      '<p>与会党员结合各自联系的群众逐一发言，就道路养护、独居老人照料和产业发展提出了六条建议。</p>',
    MeetingResult:
      type === '104'
        ? ''
        : '<p>一、六条建议由支部委员分头落实，下月会议通报进展。</p><p>二、会议情况在党务公开栏公示七天。</p>',
    ...(type === '102' && { GroupName: '第一党小组', GroupLeader: '朱永福' }),
    ...(type === '104' && {
      Hoster: '王秀兰',
      Lecturer: '周文博',
      LecturerJob: '县委党校讲师',
      LectureType: '1',
    }),
  },
  photos: [0, 1, 2].map((place) => ({ FileUrl: `room-${((order + place) % 4) + 1}.jpg` })),
  observers: ['高建平', '陈思雨'],
})

function meetingsOf(world: World, branch: Branch) {
  const now = world.now()
  const members = membersOf(world, branch.OrganizID)
  return plan.map(([title, type, hours, deleted], order): Meeting => {
    const start = Math.floor((now + hours * HOUR) / 600_000) * 600_000
    const done = hours < -24
    return {
      guid: guid(`meeting ${branch.OrganizID} ${order}`),
      branch,
      type,
      title,
      address: `${branch.OrganizShortName.replace('党支部', '')}党群服务中心二楼会议室`,
      start,
      end: start + 2 * HOUR,
      posted: now + Math.min(hours * HOUR - DAY, -order * DAY - HOUR),
      poster: `/uploads/template/shyk-mb${TEMPLATES[type]! + (order % 2)}.png`,
      author: (members.find(({ member }) => member.administrator) ?? members[0])?.name ?? '',
      attendees: members.map((person, place) => attendee(person, place, start, hours < 0, done)),
      minutes: done ? minutesOf(title, type, order) : undefined,
      deleted: deleted && now - deleted * DAY,
      likes: new Set(done ? members.slice(2, order + 3) : []),
      clicks: done ? order * 13 : 0,
      comments: members.slice(2, done ? 4 : 0).map((author, place) => ({
        guid: guid(`comment ${branch.OrganizID} ${order} ${place}`),
        author,
        text: ['议的都是实事，回去就落实。', '希望下次多留些时间讨论。'][place]!,
        time: start + (4 - place) * HOUR,
      })),
    }
  })
}

/** All meetings, with those in the recycle bin. */
export const useMeetings = seed((world) => baseBranches(world).flatMap((branch) => meetingsOf(world, branch)))
