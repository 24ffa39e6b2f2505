/*
 * Turns a table of wishes into posts with authors, receivers and progress reports, all taken from
 * the list of members. A wish's place in the table decides its author, age, pictures and whether
 * it is fulfilled, so moving a row changes more than the order. Times run backwards a day per row,
 * which puts the newest first.
 */
import { settings } from '../frame/settings'
import { DAY, HOUR, seed } from '../frame/world'
import { guid } from './identifiers'
import { allMembers, type Person } from './people'
import { pictures, type Post } from './posts'

export interface Wish extends Post {
  title: string
  topic?: string
  needed: number
  /** Whom to call and where to go, as the form sent it. */
  whereabouts: Record<string, string>
  receivers: Person[]
  dynamics: Post[]
  fulfilledAt?: number
  example?: boolean
}

const MORE =
  '支部已经上门了解过情况，所需的材料由村里准备，领取心愿的同志只要带上时间和热心。请领取后先给联系人打个电话，约好上门的时间；' +
  '完成以后发一条动态，让关心这件事的同志都能放心。如果临时有事不能前往，也请及早告知。'

const WISHES: [
  title: string,
  served: string,
  needed: number,
  received: number,
  topic: string,
  text: string,
][] = [
  [
    '帮刘奶奶修一修漏雨的屋顶',
    '刘玉珍',
    3,
    2,
    '敬老',
    '敬老从小事做起。刘奶奶独自居住，入冬后厨房一直漏雨。',
  ],
  ['帮果农抢收最后一批脐橙', '黄有田', 30, 23, '助农', '寒潮将至，还有八亩脐橙挂在树上，急需人手助农采收。'],
  ['小宇想要一张书桌', '陈小宇', 2, 2, '助学', '三年级的小宇每天趴在板凳上写作业，盼一份助学的心意。'],
  ['陪老兵拍一张军装照', '杨德胜', 1, 1, '', '九十岁的杨爷爷想再穿一次军装，留一张照片给孙辈。'],
  ['教村里老人用手机挂号', '吴桂香', 5, 1, '', '几位老人去县医院总要排很久的队，想学会在手机上挂号。'],
  ['周末陪留守儿童读书', '周欣怡', 4, 0, '助学', '图书角缺少周末值班的人，欢迎加入助学的队伍。'],
  ['给轮椅修一条坡道', '罗建国', 3, 3, '', '家门口有三级台阶，老罗出门很不方便。'],
  ['为养老院的老人理发', '李凤英', 2, 0, '敬老', '年前敬老，请会理发的同志来帮半天忙。'],
  ['检修老屋的电线', '张木根', 2, 1, '', '线路用了三十年，想请懂电的同志看一看。'],
  ['送一套过冬的棉衣', '彭小梅', 1, 0, '', '孩子长得快，去年的棉衣已经穿不下了。'],
  ['微心愿示例', '示例', 1, 0, '', '写明谁需要帮助、需要做什么、需要几个人。'],
]

export const useWishes = seed((world): Wish[] => {
  const members = allMembers(world)
  return WISHES.map(([title, CoverServicePerson, needed, received, topic, text], order) => {
    // Takes every second member, starting from the second, and wraps round when the list ends.
    const author = members[(order * 2 + 1) % members.length]!
    // Receivers come from the end of the list, and each wish starts with the same last member.
    // toReversed works on a copy and leaves the members' own order alone. With too few members the
    // slice is simply shorter than asked.
    const receivers = members.toReversed().slice(0, received)
    const time = world.now() - (order + 1) * DAY
    // The guid is made from the title, so titles must differ. The first two receivers at most each
    // report once, nine and eight hours after the post, which keeps the newer report first. Rows 3
    // and 6 are fulfilled after twelve hours, later than either report; both have as many
    // receivers as needed. Row 2 is also full but stays unfulfilled. Coordinates become strings
    // because whereabouts holds only strings.
    return {
      guid: guid(`wish ${title}`),
      author,
      branch: author.member.branch,
      time,
      title,
      topic,
      text: text + (order % 2 ? '' : MORE),
      pictures: pictures(
        ['landscape-3 room-2', 'goods-1 landscape-5 goods-2 landscape-8', 'room-3', ''][order % 4],
      ),
      needed,
      whereabouts: {
        Contacts: author.name,
        ContactNumber: author.mobile,
        CoverServicePerson,
        SignAddress: `云江省安澜市清河县青石镇临江村${order + 1}组`,
        SignPosition: '临江村',
        Latitude: String(settings.map.centre.lat),
        Longitude: String(settings.map.centre.lng),
      },
      receivers,
      dynamics: receivers.slice(0, 2).map((author, at) => ({
        guid: guid(`dynamic ${title} ${at}`),
        author,
        branch: author.member.branch,
        time: time + (9 - at) * HOUR,
        text: at ? '已经和联系人约好，周六上午过去。' : '今天上门看过了，要用的东西都已备齐。',
        pictures: pictures(at ? '' : 'room-1 room-4 landscape-7'),
      })),
      fulfilledAt: order === 3 || order === 6 ? time + 12 * HOUR : undefined,
      example: title.endsWith('示例'),
    }
  })
})
