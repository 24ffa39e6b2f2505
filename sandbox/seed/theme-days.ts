/*
 * Builds theme days around the world's current time, both as plans and as the days that grow out
 * of them. For each branch daysOf turns a list of subjects into a plan and a day, and statusOf
 * settles attendance from a member's place in the list and the age of the day. A day refers to the
 * same plan object that the list of plans holds, so a change to that object shows in both.
 */
import { timeText } from '../frame/times'
import { DAY, HOUR, seed, type World } from '../frame/world'
import { RIVER, baseBranches, type Branch } from './branches'
import { guid } from './identifiers'
import { membersOf, type Person } from './people'

/** A participant's attendance, as the service numbers it. */
export const [EXPECTED, SIGNED, SIGNED_LATE, ON_LEAVE, ABSENT] = [0, 1, 2, 3, 4]

export interface Participant {
  person: Person
  status: number
  time?: number
}

export interface Plan {
  guid: string
  branch: Branch
  title: string
  /** yyyy-MM */
  month: string
  place: string
  host: string
  text: string
}

/** A theme day, from its notice to its summary. */
export interface ThemeDay extends Plan {
  plan?: Plan
  author: Person
  posted: number
  start: number
  end: number
  /** A path on the file server, or one of the sandbox's pictures. */
  poster: string
  participants: Participant[]
  summary?: { text: string; photos: { FileUrl: string }[] }
  likes: Set<Person>
  views: number
  comments: { guid: string; author: Person; text: string; time: number }[]
}

const monthOf = (time: number) => timeText(time).slice(0, 7)

/** Title, place, and hours from now to the start. The first is still only planned. */
const SUBJECTS: [string, string, number][] = [
  ['新春走访 温暖同行', '敬老院', 35 * 24],
  ['学党章 守初心 集中学习', '党群服务中心', 4 * 24],
  ['共建美丽家园 志愿服务', '文明实践广场', -0.5],
  ['重走红军路 再话鱼水情', '红军渡口', -2 * 24],
  ['我为群众办实事 入户走访', '幸福家园', -33 * 24],
  ['助力秋收 党员先行', '高标准农田', -64 * 24],
  ['过政治生日 忆入党初心', '文化礼堂', -95 * 24],
  ['缅怀先烈 重温入党誓词', '烈士陵园', -125 * 24],
]

/**
 * Derives a status from the index in the member list, so the same list gives the same mix. Index 5
 * is tested first and is on leave even for future days. On a day under way, indexes 0, 1, 4, 7 and
 * so on haven't signed; on older ones it is 2, 7, 12. Those become ABSENT only after 60 days: at
 * 33 days index 2 is still EXPECTED, at 64 it is ABSENT.
 */
function statusOf(place: number, hours: number) {
  if (place === 5) return ON_LEAVE
  if (hours > 0) return EXPECTED
  if (hours > -24 ? place === 0 || place % 3 === 1 : place % 5 === 2)
    return hours < -60 * 24 ? ABSENT : EXPECTED
  return place === 6 ? SIGNED_LATE : SIGNED
}

function daysOf(world: World, branch: Branch, rank: number) {
  const members = membersOf(world, branch.OrganizID)
  // Falls back to the first member when no one is an administrator, so the branch needs at least
  // one member.
  const author = members.find(({ member }) => member.administrator) ?? members[0]!
  // Other branches have only days that are over, and take the subjects in another order.
  const past = SUBJECTS.slice(3)
  // Hours stay in their order while titles and places rotate by rank. Rank 1 gets three days, and
  // its most recent, two days ago, takes the second past subject; even ranks get four.
  const others = past.slice(0, 4 - (rank % 2)).map(([, , hours], order) => {
    const [title, place] = past[(order + rank) % past.length]!
    return [title, place, hours] as const
  })
  const subjects = branch.OrganizID === RIVER ? SUBJECTS : others
  return subjects.map(([title, place, hours], order): ThemeDay & { plan: Plan } => {
    // Moves each further branch five hours earlier, then rounds down to a full ten minutes: rank 2
    // turns -48 hours into -58.
    const start = Math.floor((world.now() + (hours - rank * 5) * HOUR) / 600_000) * 600_000
    const plan = {
      guid: guid(`plan ${branch.OrganizID} ${order}`),
      branch,
      title,
      month: monthOf(start),
      place,
      host: (members.find(({ member }) => member.secretary) ?? author).name,
      text: `<p>本月主题党日以“${title}”为主题，请全体党员佩戴党员徽章，提前十分钟到达${place}。</p><p>一、交纳党费，重温入党誓词；</p><p>二、分组开展活动；</p><p>三、交流体会，民主议事。</p>`,
    }
    const summary = {
      text: `<p>${branch.OrganizShortName}在${place}开展了“${title}”主题党日活动。</p><p>党员们分成三个小组，边走边看、边做边议，现场收集群众意见五条。大家表示，要把活动中的收获带回岗位，把群众的小事一件一件办好。</p>`,
      photos: [
        `room-${(order % 4) + 1}.jpg`,
        ...[1, 2, 3].map((step) => `landscape-${order + step}.jpg`),
      ].map((FileUrl) => ({ FileUrl })),
    }
    // Tests the subject's own hours, without the shift by rank. A day that began half an hour ago
    // isn't over and gets no summary, likes, views or comments.
    const over = hours < -24
    // The day's own guid must follow the spread, or it would keep the plan's. The notice is posted
    // three days before the start, but no later than now, which matters for days still ahead.
    // Within participants, “place” is the member's index and hides the venue of the same name.
    // Their time is set whatever the status, so its presence alone doesn't prove a sign-in.
    return {
      ...plan,
      guid: guid(`theme day ${branch.OrganizID} ${order}`),
      plan,
      author,
      posted: Math.min(start - 3 * DAY, world.now() - order * HOUR),
      start,
      end: start + 3 * HOUR,
      poster: over
        ? `landscape-${((order + rank * 3) % 12) + 1}.jpg`
        : `/uploads/template/ztdr_mb${order}.png`,
      participants: members.map((person, place) => ({
        person,
        status: statusOf(place, hours),
        time: start - place * 60_000,
      })),
      summary: over ? summary : undefined,
      likes: new Set(over ? members.slice(2, order + 4) : []),
      views: over ? 36 + order * 17 : 0,
      comments: members.slice(2, over ? 3 : 0).map((author) => ({
        guid: guid(`theme day comment ${branch.OrganizID} ${order}`),
        author,
        text: '这次活动很实在，下次还参加。',
        time: start + 5 * HOUR,
      })),
    }
  })
}

export const useThemeDays = seed((world): { plans: Plan[]; days: ThemeDay[] } => {
  const all = baseBranches(world).flatMap((branch, rank) => daysOf(world, branch, rank))
  // Leaves the first entry as a plan without a day. That is the first of SUBJECTS only as long as
  // RIVER leads baseBranches.
  return { plans: all.map(({ plan }) => plan), days: all.slice(1) }
})
