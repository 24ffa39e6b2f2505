/*
 * Serves the rural market: village products, and a board of supply and demand posts which users
 * publish, pin, comment on and delete. Type 1 is supply and type 2 is demand; both share one store
 * and differ in the fields of their detail. Lists pass from the store through a filter, then
 * paging, then a mapper that renames fields for the reply. Posts with a publisher come from users,
 * those without one from the seed.
 */
import { Refusal, type Call } from '../frame/call'
import { done, many } from '../frame/replies'
import { pictureUrl } from '../frame/uploads'
import { DAY } from '../frame/world'
import {
  categories,
  useGoods,
  useProducts,
  useTravel,
  useWorkers,
  type Goods,
  type Post,
} from '../seed/rural'
import {
  address,
  album,
  requestedPost,
  cover,
  newPost,
  pageOf,
  published,
  remove,
  rowsOrNoMore,
  timeOf,
  unescaped,
  withToken,
} from './market'

/** A category's id begins with its parent's. */
const inCategory = (posts: Goods[], id: string) => posts.filter(({ kind }) => kind.startsWith(id))
/**
 * Undefined when no category has this id, as for a post published without a typeid.
 */
const categoryName = ({ kind }: Goods) => categories.find(({ id }) => String(id) === kind)?.name

/**
 * A single price is told by markprice alone: low and high of 5 give null, null and 5, while 5 and
 * 8 give 5, 8 and 5. The comparison is made on the stored text, before it becomes a number.
 */
const product = (call: Call, one: Goods) => ({
  guid: one.id,
  goodsname: one.name,
  img: cover(call, one),
  villagename: one.village,
  minprice: one.low === one.high ? null : Number(one.low),
  maxprice: one.low === one.high ? null : Number(one.high),
  markprice: Number(one.low),
  unitname: one.unit,
  createtime: timeOf(one),
  regionname: address(one),
  supplytime: '每年10月至次年2月',
  personname: one.person,
  persontel: one.phone,
  goodsintro: one.text,
  goodsspecialty: '<p>不打蜡、不催熟，批批检测，产地可溯源。</p>',
  original: album(call, one),
})

const item = (call: Call, one: Goods) => ({
  goodsid: one.id,
  goodsname: unescaped(one.name),
  goodsthemepic: cover(call, one),
  type: one.type,
  typeid: one.kind,
  shortaddress: one.village,
  pricemin: Number(one.low),
  pricemax: Number(one.high),
  goodsuint: one.unit,
  createtime: timeOf(one),
})

/**
 * The detail of a supply post. Months are stored as a pair, so "10,2" reads "10月到2月". The brand
 * and the shop link are filled only for seeded goods, because a user's post has a publisher.
 */
const supply = (call: Call, one: Goods) => ({
  sale_type: one.saleType,
  market_time: `${one.months?.replace(',', '月到')}月`,
  supply_uint: one.unit,
  supply_count: one.count,
  good_price: one.low,
  good_band: one.publisher ? '' : '清河田园',
  good_package: '纸箱装',
  supply_person: one.person,
  supply_phone: one.phone,
  supply_short_address: one.village,
  supply_full_address: address(one),
  good_detail: one.text,
  good_pic_paths: album(call, one),
  buy_url: one.publisher ? '' : `${call.base}/rural/shop`,
})

const demand = (one: Goods) => ({
  buy_count: one.count,
  buy_uint: one.unit,
  price_min: one.low,
  price_max: one.high,
  finish_time: `${one.deadline} 00:00:00`,
  buy_short_address: one.village,
  buy_full_address: address(one),
  buy_person: one.person,
  buy_phone: one.phone,
  ext_commit: one.text,
})

/** What was pinned last stands first. */
const board = ({ world }: Call) => useGoods(world).toSorted((a, b) => (b.pinned ?? 0) - (a.pinned ?? 0))
/**
 * Only the rows of the requested page are mapped. A page past the end is refused with the no-more
 * code, not answered with an empty list.
 */
const items = (call: Call, posts: Goods[]) => rowsOrNoMore(pageOf(call, posts).map((one) => item(call, one)))

/**
 * Stores a supply or a demand post from the same form. The two forms name some fields differently,
 * so each value is taken from whichever name is present. A supply's single price fills both low
 * and high, while a demand brings its own two bounds. An empty text counts as present and doesn't
 * fall through to the next name.
 */
function publish(call: Call, type: 1 | 2) {
  const data = published(call)
  if (!data.userid || !data.goodsname) throw new Refusal('参数不完整')
  // Put in front, so that among unpinned posts the newest stands first.
  useGoods(call.world).unshift({
    ...newPost(call, data.userid, data.uploadimgs),
    type,
    name: data.goodsname,
    kind: data.typeid ?? '',
    person: data.username ?? '',
    phone: data.userphone ?? '',
    text: data.description ?? data.extcommit ?? '',
    unit: data.uint ?? '',
    count: data.count ?? data.buycount ?? '',
    low: data.price ?? data.pricemin ?? '',
    high: data.price ?? data.pricemax ?? '',
    saleType: data.saletype,
    months: data.markettime,
    deadline: data.finishtime,
    messages: [],
  })
  return done
}

/**
 * The wrapper checks the token before each handler, so none repeats it. In the category list,
 * entries below level 1 are included only when type is 1.
 */
export const routes = withToken({
  '/v2/get/catList.do': (call) =>
    many(
      categories
        .filter(({ level }) => call.number('type') === 1 || level === 1)
        .map(({ picture, ...one }) => ({ ...one, img: one.level === 2 ? '' : pictureUrl(call, picture) })),
    ),

  '/v2/get/recommendList.do': (call) => {
    // Gives the first two posts in the home page's short form, or fewer if there are fewer. Type
    // tells the app which market each one belongs to.
    const two = (type: string, posts: Post[]) =>
      posts.slice(0, 2).map((one) => ({
        type,
        guid: one.id,
        pname: unescaped(one.name),
        img: cover(call, one),
        locaname: one.village,
      }))
    const { world } = call
    return many([
      ...two('ycyp', useProducts(world).slice(4)),
      ...two('xcly', useTravel(world)),
      ...two('lwyg', useWorkers(world)),
    ])
  },

  '/v2/get/villageProductList.do': (call) =>
    rowsOrNoMore(
      pageOf(call, inCategory(useProducts(call.world), call.text('catId'))).map((one) => product(call, one)),
    ),
  '/v2/get/ycyTargetList.do': (call) =>
    many(
      useProducts(call.world)
        .slice(5, 8)
        .map((one) => product(call, one)),
    ),
  '/v2/get/villageProduct/:id.do': (call) =>
    many([product(call, requestedPost(call, useProducts(call.world)))]),

  '/v2/get/hotGoodsList.do': (call) =>
    many(
      useGoods(call.world)
        .filter(({ type, publisher }) => type === 1 && !publisher)
        .slice(3, 6)
        .map((one) => item(call, one)),
    ),
  '/v2/get/buyInfoList.do': (call) => {
    // Zero lets both types through.
    const kind = call.number('supplyOrBuy')
    // Sorting comes before filtering and paging, so a pinned post leads the whole list and not
    // just its page.
    return items(
      call,
      inCategory(board(call), call.text('typeId')).filter(({ type }) => !kind || type === kind),
    )
  },
  '/v2/get/myBuyInfoList.do': (call) => {
    call.need('userGuid')
    return items(
      call,
      board(call).filter(({ publisher }) => publisher === call.text('userGuid')),
    )
  },
  '/v2/get/goods/:id.do': (call) => {
    // The type is part of the search: a demand's id asked for as a supply is answered as not
    // found.
    const one = requestedPost(
      call,
      useGoods(call.world).filter(({ type }) => type === call.number('supplyOrBuy')),
    )
    const both = { good_name: unescaped(one.name), typename: categoryName(one), create_time: timeOf(one) }
    return many([{ ...both, ...(one.type === 1 ? supply(call, one) : demand(one)) }])
  },
  '/v2/post/goodsInfo.do': (call) => publish(call, 1),
  '/v2/post/buyinfo.do': (call) => publish(call, 2),
  '/v2/stickyGoods/:id.do': (call) => {
    const one = requestedPost(call, useGoods(call.world))
    // The wait runs from the last pin and not from midnight: a pin at 15:00 bars the next until
    // 15:00 the day after. A post never pinned skips the check. The new time also moves the post
    // to the top of the board.
    if (one.pinned && call.world.now() - one.pinned < DAY) throw new Refusal('每条信息每天只能置顶一次', 1002)
    one.pinned = call.world.now()
    return done
  },
  '/v2/delete/goods/:id.do': (call) => remove(call, useGoods(call.world)),

  '/v2/get/msgCommitAndreplyList/:id.do': (call) =>
    many(requestedPost(call, useGoods(call.world)).messages.map((msg) => ({ msgCommit: { msg } }))),
  '/v2/sendmsgCommit.do': (call) => {
    call.need('msg', 'phoneNumber')
    // The id arrives under a name that depends on the type, so each post is compared with the
    // parameter of its own type: goodId finds only supplies, buyId only demands.
    const one = useGoods(call.world).find(({ id, type }) => id === call.text(type === 1 ? 'goodId' : 'buyId'))
    if (!one) throw new Refusal('信息不存在')
    one.messages.unshift(call.text('msg'))
    return done
  },
})
