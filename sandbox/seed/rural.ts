/*
 * Fills the four rural markets, for products, goods, travel and workers, with posts derived from
 * their place in the list. The shared fields come from post, and each market adds its own on top.
 * TREE is flattened into categories once, on loading; goods point to its third level by id, while
 * travel and worker posts use a position in TRAVEL_TYPES or TRADES. Nothing is random, so a place
 * gives the same post each time, apart from its dates.
 */
import { DAY, HOUR, seed, type World } from '../frame/world'
import { guid } from './identifiers'

/** Top categories, their groups, and the goods of each with unit and picture. */
const TREE: Record<string, Record<string, [name: string, unit: string, picture: number][]>> = {
  水果: {
    柑橘类: [
      ['脐橙', '斤', 1],
      ['蜜橘', '斤', 1],
      ['金柑', '斤', 1],
    ],
    核果类: [
      ['水蜜桃', '箱', 2],
      ['黄桃', '斤', 2],
    ],
  },
  蔬菜: {
    茄果类: [['番茄', '斤', 8]],
    山野菜: [
      ['冬笋', '斤', 7],
      ['春笋', '斤', 7],
    ],
  },
  粮油: {
    稻米: [
      ['香米', '袋', 4],
      ['糯米', '斤', 4],
    ],
  },
  茶饮: {
    茶叶: [
      ['绿茶', '盒', 3],
      ['白茶', '盒', 3],
    ],
  },
  禽蛋: {
    蛋类: [
      ['土鸡蛋', '枚', 5],
      ['咸鸭蛋', '枚', 5],
    ],
  },
  特产: { 蜂产品: [['百花蜜', '瓶', 6]] },
}

export interface Category {
  id: number
  pid: number
  level: number
  name: string
  unitname: string
  picture: string
}

/**
 * Puts each parent before its children. Ids gain a digit per level: 水果 is 1, its second group 12,
 * and the second goods there 122. An eleventh group would get 10 + 11 = 21, the id of the next
 * category's first group, so ten is the limit. An entry put in between renumbers the ones after it
 * on its level and what lies below them.
 */
export const categories = Object.entries(TREE).flatMap(([top, groups], first) => {
  const made = (id: number, pid: number, level: number, name: string, unitname = '', picture = 0) => ({
    id,
    pid,
    level,
    name,
    unitname,
    picture: `goods-${picture}.jpg`,
  })
  const topId = first + 1
  // A top category borrows the picture of the first goods in its first group, so that group can't
  // be empty. Groups keep picture 0.
  return [
    made(topId, 0, 1, top, '', Object.values(groups)[0]![0]![2]),
    ...Object.entries(groups).flatMap(([group, goods], second) => {
      const groupId = topId * 10 + second + 1
      return [
        made(groupId, topId, 2, group),
        ...goods.map((one, third) => made(groupId * 10 + third + 1, groupId, 3, ...one)),
      ]
    }),
  ]
}) satisfies Category[]

/**
 * A post's kind is the position plus one, so an entry put in between would change what later kinds
 * mean.
 */
export const TRAVEL_TYPES = ['农家乐', '乡村景点', '住宿', '美食', '其他']
export const TRADES = ['泥瓦工', '木工', '电工', '家政服务', '农机手', '厨师', '司机', '采茶工']

/** What all markets know of a post. Texts are kept as they were sent: escaped. */
export interface Post {
  id: string
  name: string
  /** The category's, travel type's or trade's id. */
  kind: string
  village: string
  person: string
  phone: string
  pictures: string[]
  text: string
  time: number
  publisher: string
}

export interface Goods extends Post {
  /** 1 offered, 2 wanted. */
  type: 1 | 2
  unit: string
  count: string
  low: string
  high: string
  saleType?: string
  months?: string
  deadline?: string
  pinned?: number
  messages: string[]
}

export type Worker = Post & { sex: string; years: string; score: string }

const VILLAGES = ['临江村', '云山村', '青石村', '杏花村', '双溪村']
const SELLERS = ['钟守田', '林春花', '黄有才', '谢金凤', '曾水根', '廖小梅', '赖长生', '温玉兰']
const CLERK = guid('platform user 2')
const goodsKinds = categories.filter(({ level }) => level === 3)
const at = <One>(all: One[], order: number) => all[order % all.length]!

/**
 * Each post is a day older than the one before. The phone has eleven digits as long as 78 - order
 * has two, which holds up to place 68.
 */
const post = (world: World, market: string, order: number) => ({
  id: guid(`${market} ${order}`),
  village: at(VILLAGES, order),
  person: at(SELLERS, order),
  phone: `138123456${78 - order}`,
  time: world.now() - order * DAY - 3 * HOUR,
  publisher: order % 9 === 2 ? CLERK : '',
})

const times = <One>(count: number, make: (order: number) => One) =>
  Array.from({ length: count }, (_, order) => make(order))

function goods(world: World, market: string, order: number, type: 1 | 2): Goods {
  // Four and the fifteen goods have no common factor, so fifteen posts in a row cover each of the
  // goods once.
  const { id, name, unitname, picture } = at(goodsKinds, order * 4)
  const { village, ...rest } = post(world, market, order)
  // Place 1 is 黄桃, sold by 斤, so low is 4 + 1 = 5 and high is 5 + 2 = 7. A wanted post adds 1 to
  // high.
  const low = { 斤: 4, 枚: 1 }[unitname] ?? 45
  return {
    ...rest,
    village,
    type,
    name:
      type === 1 ? `${village.slice(0, 2)}${at(['生态', '高山', '农家'], order)}${name}` : `长期收购${name}`,
    kind: String(id),
    unit: unitname,
    count: String(200 + order * 50),
    low: String(low + (order % 4)),
    high: String(low + (order % 4) + (order % 3) * 2 + (type === 2 ? 1 : 0)),
    saleType: order % 4 ? '现货' : '预售',
    months: '10,2',
    deadline: new Date(world.now() + 30 * DAY).toISOString().slice(0, 10),
    pictures: type === 1 ? [picture, `landscape-${(order % 12) + 1}.jpg`] : [],
    text:
      type === 1
        ? `<p style="width:900px">${village}合作社的${name}产自海拔六百米的山地，山泉灌溉，统一分拣包装，可送货到县城。</p>`
        : `<p>县供销社食堂长期需要${name}，品质稳定者可签订全年合同，货到付款。</p>`,
    messages: order % 2 ? [] : ['请问可以发快递吗？', '去年买过，品质很好。'],
  }
}

export const useProducts = seed((world) => times(24, (order) => goods(world, 'product', order, 1)))

export const useGoods = seed((world) =>
  times(32, (order) => goods(world, 'goods', order, order % 4 === 3 ? 2 : 1)),
)

const SIGHTS = ['稻香人家', '千年古樟', '竹海民宿', '柴火灶土菜馆', '四季采摘园']

export const useTravel = seed((world) =>
  times(30, (order): Post => {
    const base = post(world, 'travel', order)
    // Most are farm stays, so that one type has several pages.
    const type = order < 10 ? order % 4 : 0
    // The village moves on one more after every five posts, so place 5 is in 云山村 and not in 临江村
    // again. Steps of 5 within 12 keep a post's pictures different: place 8 has landscapes 9, 2
    // and 7.
    return {
      ...base,
      village: at(VILLAGES, order + Math.floor(order / 5)),
      name: at(['湖畔', '云顶', '溪谷', '古渡', '梯田', '枫林', '荷塘'], order) + at(SIGHTS, type),
      kind: String(type + 1),
      pictures: times((order % 3) + 1, (next) => `landscape-${((order + next * 5) % 12) + 1}.jpg`),
      text: '<p>依山傍水，四季有景。可以下田采摘、溪边垂钓，品尝柴火饭，距县城车程四十分钟，停车方便。</p>',
    }
  }),
)

export const useWorkers = seed((world) =>
  times(22, (order): Worker => {
    const base = post(world, 'worker', order)
    // The kind and the trade in the text use the same remainder, so they agree. Every fifth worker
    // has no score; place 3 gets 5 - 0.3 = 4.7.
    return {
      ...base,
      name: base.person,
      kind: String((order % 7) + 1),
      pictures: [`portrait-${((order + 1) % 8) + 1}.jpg`],
      sex: order % 2 ? '女' : '男',
      years: String(3 + order),
      score: order % 5 === 4 ? '' : (5 - (order % 4) / 10).toFixed(1),
      text: `<p>从事${at(TRADES, order % 7)}工作多年，持有职业技能证书，做事踏实，可在全县范围内上门。</p>`,
    }
  }),
)
