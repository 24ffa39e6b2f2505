/*
 * Builds the world's activities and venues from two short tables. Each row is expanded by one
 * function into a full record with sign-ups, likes, comments and, for past ones, a review. Times
 * are set relative to the world's clock, so the same rows stay past or upcoming whenever the world
 * starts. People are taken from the member list by name or by position, so both tables depend on
 * it.
 */
import { settings } from '../frame/settings'
import { DAY, HOUR, seed } from '../frame/world'
import { guid } from './identifiers'
import { allMembers, type Person } from './people'
import { pictures, type Post } from './posts'

export interface Activity extends Post {
  title: string
  kind: string
  poster: string
  start: number
  end: number
  place: string
  lat: string
  lng: string
  most: number
  ownBranchOnly: boolean
  stopped: boolean
  /**
   * Set for the row whose title ends in 示例.
   */
  example?: boolean
  /**
   * Present only on records made from the venue table.
   */
  venue?: { Telephone: string; OpenDate: string }
  signUps: { person: Person; time: number }[]
  wanted: Set<Person>
  liked: Set<Person>
  comments: Post[]
  review?: Post
}

export const CATEGORIES = {
  主题教育: ['红色研学', '学习交流', '专题党课', '警示教育'],
  志愿公益: ['志愿服务', '敬老助残', '环境整治', '助学帮困'],
  文体活动: ['体育健身', '文艺汇演', '书画摄影'],
}

/**
 * Derived from the name alone, so a kind in a row and the same kind in a category get the same
 * guid without a lookup table.
 */
export const kindGuid = (name: string) => guid(`activity kind ${name}`)

const NOTES =
  '请提前十五分钟到集合点签到，佩戴党员徽章，穿着便于行动的衣物。支部统一准备饮用水和所需工具，年长的同志可以只参加前半段。' +
  '如遇雨雪天气，活动顺延一周，届时另行通知。报名后不能参加的，请提前一天告知组织委员，把名额留给其他同志。'

type Row = [
  title: string,
  kind: string,
  author: string,
  inDays: number,
  most: number,
  signed: number,
  text: string,
]

/**
 * The fourth column is the start in days from today, negative for the past. Titles must differ,
 * because the keys of the guids are built from them, and each author must be a member's name.
 */
const ACTIVITIES: Row[] = [
  ['清河植绿志愿行动', '志愿服务', '王秀兰', 1, 30, 12, '沿清河东岸补种香樟和垂柳三百株，清理河滩杂物。'],
  ['重走红军小道', '红色研学', '王秀兰', 4, 2, 1, '随讲解员徒步六公里，在纪念碑前重温入党誓词。'],
  ['云山茶园助农采摘', '志愿服务', '刘桂英', 6, 20, 4, '帮助缺少劳力的茶农采收冬茶，仅限本支部党员。'],
  ['冬至送温暖', '敬老助残', '王秀兰', -5, 15, 8, '为村里的独居老人包饺子、送棉被，检查取暖安全。'],
  ['青年读书会', '学习交流', '孙志远', -9, 12, 6, '共读一本书，每人分享五分钟的读书体会。'],
  ['电站开放日', '专题党课', '罗雅琴', 9, 40, 9, '参观清河电站中控室，听一堂机组旁的党课。'],
  ['参观革命旧址', '红色研学', '刘桂英', -14, 25, 10, '走进云山会议旧址，听老党员讲当年的故事。'],
  ['迎新春健步走', '体育健身', '王秀兰', 12, 100, 7, '从党群服务中心出发，沿滨江绿道往返五公里。'],
  ['村庄清洁日', '环境整治', '孙志远', -20, 50, 14, '分片清理房前屋后和沟渠，评选最美庭院。'],
  ['廉政教育基地参观', '警示教育', '罗雅琴', -26, 30, 5, '观看警示教育片，交流学习心得。'],
  ['义写春联', '书画摄影', '王秀兰', 16, 8, 3, '在文化广场为村民写春联、拍全家福。'],
  ['组织活动示例', '学习交流', '王秀兰', -30, 20, 0, '写明活动的目的、集合时间、地点和注意事项。'],
]

const VENUES: Row[] = [
  ['清河革命纪念馆', '红色研学', '孙志远', 0, 80, 0, '馆藏文物六百余件，设宣誓厅，提供免费讲解。'],
  ['青石镇党群服务中心', '专题党课', '孙志远', 0, 120, 0, '设有多功能教室和图书角，可以预约党课和座谈。'],
  ['云山生态茶园', '志愿服务', '孙志远', 0, 40, 0, '党员示范基地，可以体验采茶和制茶。'],
]

export const useActivities = seed((world): Activity[] => {
  const members = allMembers(world)
  // The people whom tests sign in as are last, so that they haven't signed up yet.
  const crowd = members.toReversed()
  // Today at 9:00 in the process's time zone, as a number of milliseconds. A row with 1 starts
  // tomorrow at 9:00 and ends at 16:00.
  const morning = new Date(world.now()).setHours(9, 0, 0, 0)
  // Makes the activity itself, its comments and its review alike. The author's branch is copied,
  // and the time is five hours ago.
  const post = (key: string, author: Person, text: string, names = ''): Post => ({
    guid: guid(key),
    author,
    branch: author.member?.branch,
    text,
    time: world.now() - 5 * HOUR,
    pictures: pictures(names),
  })

  // Order only varies the looks: each third record gets the long notes and pictures, and the
  // poster runs from 1 to 12, so order 3 gives 15 % 12 + 1 = 4. Signed takes that many people from
  // the crowd, each seven hours earlier than the one before. Wanted and liked take two and five
  // more from the same start, so they include all who signed up. The comments need at least nine
  // members.
  function make([title, kind, name, inDays, most, signed, text]: Row, order: number): Activity {
    const author = members.find((one) => one.name === name)!
    const long = order % 3 === 0
    return {
      ...post(
        `activity ${title}`,
        author,
        `<p>${text}</p>${long ? `<p>${NOTES}</p>` : ''}`,
        long ? 'room-1 landscape-2 landscape-6' : '',
      ),
      title,
      kind,
      poster: `landscape-${((order * 5) % 12) + 1}.jpg`,
      start: morning + inDays * DAY,
      end: morning + inDays * DAY + 7 * HOUR,
      place: '青石镇临江村党群服务中心',
      lat: String(settings.map.centre.lat),
      lng: String(settings.map.centre.lng),
      most,
      ownBranchOnly: title.startsWith('云山'),
      stopped: false,
      example: title.endsWith('示例'),
      signUps: crowd
        .slice(0, signed)
        .map((person, at) => ({ person, time: world.now() - (at + 1) * 7 * HOUR })),
      wanted: new Set(crowd.slice(0, signed + 2)),
      liked: new Set(crowd.slice(0, signed + 5)),
      comments: [
        post(`comment 1 ${title}`, crowd[3]!, '安排得很周到，下次还想参加。', 'room-2 room-3'),
        post(`comment 2 ${title}`, crowd[8]!, '带着孩子一起去，很有意义。'),
      ],
      review:
        inDays < 0
          ? post(
              `review ${title}`,
              author,
              `${signed}名党员参加了这次活动，感谢大家的付出。`,
              'room-4 landscape-9',
            )
          : undefined,
    }
  }

  const venue = { Telephone: '0000-8861234', OpenDate: '周二至周日 9:00-17:00' }
  const places = ['清河县红旗路18号', '青石镇临江大道6号', '云山村茶岭组']
  // Starts at order 3, so only the first venue gets the long notes. The place set here replaces
  // the common one from make, so it has to come after the spread.
  const venues = VENUES.map((row, order) => ({ ...make(row, order + 3), venue, place: places[order]! }))
  return [...ACTIVITIES.map(make), ...venues]
})
