/*
 * Serves the labour market: adverts, trades, and workers' profiles which users list, publish and
 * delete. Profiles are kept in the world's store, and reading them goes through a filter, then
 * paging, then one mapper. Token check, paging and deletion are shared with the other rural
 * markets.
 */
import type { Call } from '../frame/call'
import { done, many } from '../frame/replies'
import { pictureUrl } from '../frame/uploads'
import { TRADES, useWorkers, type Worker } from '../seed/rural'
import {
  address,
  requestedPost,
  cover,
  newPost,
  pageOf,
  published,
  remove,
  sign,
  timeOf,
  unescaped,
  withToken,
} from './market'

const ADVERTS = [
  '春风行动招聘会',
  '技能培训免费报名',
  '家门口就业',
  '采茶季用工',
  '农机手服务队',
  '返乡创业政策',
]

/**
 * A worker's kind is the trade's position counted from one, kept as text: "1" is the first trade,
 * at index 0. A kind outside the list gives no classname.
 */
const worker = (call: Call, one: Worker) => ({
  workid: one.id,
  workname: unescaped(one.name),
  classname: TRADES[Number(one.kind) - 1],
  villagename: one.village,
  worktel: one.phone,
  themepic: cover(call, one),
  createtime: timeOf(one),
  worksex: one.sex,
  score: one.score,
  workinglife: one.years,
  regionname: address(one),
  workintro: one.text,
})

/**
 * Filters before paging, so that pages are counted over the matching workers only. With no match
 * the reply is an empty list.
 */
const workers = (call: Call, wanted: (one: Worker) => boolean) =>
  many(pageOf(call, useWorkers(call.world).filter(wanted)).map((one) => worker(call, one)))

/**
 * The six adverts use landscape-2.jpg to landscape-7.jpg. The cat_id of a trade is the number that
 * a worker's kind holds, so the order of the trades must not change. An empty classId fits each
 * worker.
 */
export const routes = withToken({
  '/v2/get/advPhoneList.do': (call) =>
    many(ADVERTS.map((aname, order) => ({ aname, atturl: pictureUrl(call, `landscape-${order + 2}.jpg`) }))),
  '/v2/get/labourCategoryList.do': (call) =>
    many(TRADES.map((name, order) => ({ cat_id: order + 1, name, image: sign(call, name) }))),
  '/v2/get/workInfoList.do': (call) => workers(call, ({ kind }) => kind.startsWith(call.text('classId'))),
  '/v2/get/myWorkInfoList.do': (call) => {
    call.need('userId')
    return workers(call, ({ publisher }) => publisher === call.text('userId'))
  },
  '/v2/get/workInfo/:id.do': (call) => many([worker(call, requestedPost(call, useWorkers(call.world)))]),
  '/v2/post/workInfo.do': (call) => {
    // Missing texts become empty, because the list's filter and the mapper work on strings.
    const { userId, themePic, workName = '', classId = '', workTel = '', ...more } = published(call)
    useWorkers(call.world).unshift({
      ...newPost(call, userId, themePic),
      name: workName,
      person: workName,
      kind: classId,
      phone: workTel,
      sex: more.workSex ?? '',
      years: more.workingLife ?? '',
      score: '',
      text: more.workIntro ?? '',
    })
    return done
  },
  '/v2/delete/workInfo/:id.do': (call) => remove(call, useWorkers(call.world)),
})
