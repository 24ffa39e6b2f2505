/*
 * Supplies both offices with a service guide, case lookup, news and posts, all computed from
 * constant lists on each call instead of being seeded. The caller passes the office's name, which
 * is written into the replies. Ids are positions in these lists, so a list request and a later
 * detail request agree only while the order stays the same.
 */
import type { CaseLookupItem, Topic } from '@/subjects/government/records'
import type { Call } from '../frame/call'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import { HOUR } from '../frame/world'
import { article, articleHtml } from './articles'
import { guid } from './identifiers'

/** The two offices. Their services have the same kinds of data; the office's name tells them apart. */
export const OWN_OFFICE = '青石镇便民服务中心'
export const PUBLIC_OFFICE = '云江省政务服务中心'

/**
 * The order of keys gives the category ids and the order of all entries gives the entry ids, both
 * from 1. 社会保障 is category 2, and its first entry is number 5, after the four of 户籍办理. Names must
 * be unique across categories, since guideEntries finds the id with indexOf.
 */
const GUIDE: Record<string, string[]> = {
  户籍办理: ['新生儿出生登记', '居民身份证换领、补领', '户口迁移（县内）', '居住证申领'],
  社会保障: ['城乡居民养老保险参保登记', '社会保障卡申领', '养老金领取资格认证'],
  医疗卫生: ['城乡居民医疗保险参保登记', '异地就医备案', '门诊慢性病待遇认定'],
  民政救助: ['最低生活保障申请', '临时救助申请', '高龄津贴申领'],
  婚育服务: ['结婚登记预约', '生育登记'],
  就业创业: ['就业困难人员认定', '创业担保贷款申请'],
  农业农村: ['农村宅基地申请', '农机购置补贴申请', '耕地地力保护补贴申报'],
  住房保障: ['农村危房改造申请', '公共租赁住房申请'],
  教育助学: ['生源地助学贷款申请', '义务教育入学登记'],
  退役军人: ['退役军人优待证申领'],
  残疾帮扶: ['残疾人证办理', '困难残疾人生活补贴申请'],
  工商税务: ['个体工商户设立登记', '食品经营许可申请'],
}
const MATTERS = Object.values(GUIDE).flat()

export const guideCategories = Object.keys(GUIDE).map((ClassName, at) => ({ ClassID: at + 1, ClassName }))

/**
 * A category number outside the guide gives an empty list, whereas guideEntry passes a missing
 * entry to `found` with a message.
 */
export const guideEntries = (call: Call) =>
  (Object.values(GUIDE)[call.number('CategoryID') - 1] ?? []).map((NewsTitle) => ({
    Id: MATTERS.indexOf(NewsTitle) + 1,
    NewsTitle,
  }))

export function guideEntry(call: Call, RegionName: string) {
  const NewsTitle = found(MATTERS[call.number('NewsId') - 1], '内容不存在')
  return {
    NewsTitle,
    RegionName,
    PostTime: call.world.now() - 300 * HOUR,
    NewsContent: `<h1>${NewsTitle}</h1><h3>一、所需材料</h3><ol><li>居民身份证、户口簿原件</li><li>申请表一份（见附件）</li></ol>
<h3>二、办理流程</h3><p>到村（社区）代办点或${RegionName}窗口提交材料，受理后凭查件号查询进度。</p>
<h3>三、办理时限</h3><p>材料齐全的，五个工作日内办结，不收取费用。</p>`,
    NewsFileEntity: [
      { FileName: '办事大厅.jpg', FileUrl: pictureUrl(call, 'room-2.jpg') },
      { FileName: '申请表.pdf', FileUrl: pictureUrl(call, 'study-plan.pdf') },
    ],
  }
}

/** The cases whose number contains the text that was searched for. */
export function casePage(call: Call, RegionName: string) {
  const all = MATTERS.slice(0, 20).map((EventName, order): CaseLookupItem => ({
    SN: String(2026120120 - order),
    EventName,
    UserName: ['周文博', '马春花', undefined][order % 3],
    RegionName,
    PostTime: call.world.now() - (order * 9 + 2) * HOUR,
    ApprovalState: order % 4 === 0 || order === 1 ? '办理中' : '已办结',
  }))
  // Counted before the search, so the totals describe all 20 cases whatever number was typed: 6 in
  // progress (orders 0, 1, 4, 8, 12 and 16) and 14 complete.
  const waitCount = all.filter(({ ApprovalState }) => ApprovalState === '办理中').length
  const businessList = call.page(all.filter(({ SN }) => SN.includes(call.text('Sn'))))
  return { businessList, waitCount, completeCount: all.length - waitCount }
}

export function governmentNews(call: Call, RegionName: string, column: number, length: number) {
  // Paging works on bare numbers, so articles are built just for the page.
  const orders = call.page(Array.from({ length }, (_, order) => order))
  return orders.map((order) => {
    const { title, paragraphs, pictures, time } = article(call.world, order, column)
    const cover = pictureUrl(call, pictures[0] ?? '')
    // Column 2, order 5 gives 205. Columns longer than 100 would run into the next one's ids.
    const Id = column * 100 + order
    return {
      Id,
      NewsTitle: title,
      ThemePic: order % 3 === 2 ? '' : cover,
      RegionName,
      RegionId: '36',
      PostTime: time,
      IsLike: 0,
      NewsLikes: order * 3,
      ShareUrl: `${call.base}/mobile-site/news?id=${Id}`,
      NewsContent: articleHtml(paragraphs),
      NewsFileEntity: [{ FileName: '现场.jpg', FileUrl: cover }],
    }
  })
}

export const topics: Topic[] = ['环境整治', '道路出行', '走访慰问', '乡村振兴'].map((TopicName) => ({
  GUID: guid(`topic ${TopicName}`),
  TopicName,
}))

/**
 * The topic is an index into `topics`; -1 finds nothing there and leaves the post without a tag.
 */
const OPINIONS: [text: string, topic: number, photos: number][] = [
  ['河道清淤今天完工，两岸补种了两百棵柳树，村民晚饭后又有了散步的好去处。', 0, 3],
  ['三组到村小的路灯坏了四盏，孩子们放学时天已经黑了，已联系供电所本周内更换。', 1, 1],
  ['入户看望了五位独居老人，检查了取暖和用电，韩大爷家的窗户需要加固。', 2, 0],
  ['合作社的脐橙开园了，今年挂果好，还缺十来个采摘工，欢迎乡亲们报名。', 3, 4],
  ['群众反映赶集日桥头拥堵，建议划出临时摊位和停车区。', -1, 2],
  ['新建的垃圾分类亭投入使用，积分可以到村里的超市兑换日用品。', 0, 5],
  ['医保缴费月底截止，代办点周末照常上班，行动不便的可以预约上门。', -1, 0],
]

/** What a post says and shows. */
export function opinion(order: number) {
  const [text, topic, photos] = OPINIONS[order % OPINIONS.length]!
  const TopicName = topics[topic] ? `#${topics[topic].TopicName}#` : ''
  // Texts repeat after seven posts but pictures move on: order 0 shows landscapes 1 to 3, and
  // order 7 has the same text with 12, 1 and 2.
  return {
    TopicName,
    DiaryContent: TopicName + text,
    photos: Array.from({ length: photos }, (_, at) => `landscape-${((order * 5 + at) % 12) + 1}.jpg`),
  }
}
