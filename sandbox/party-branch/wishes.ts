/*
 * Carries a wish from posting, through members who take it on and report news, to the author's
 * confirmation that it is fulfilled. Receivers and news are stored inside the wish, and
 * fulfilledAt is both the time and the sign of completion. Steps that move a wish forward go
 * through unfulfilled, so nobody can join, report or confirm once it is set. Reading and deleting
 * use find and still work afterwards.
 */
import { NO_MORE } from '@/core/replies'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, pageOrNoMore } from '../frame/replies'
import { allow, signedIn, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import { newPost, postFields, removePost, type Post } from '../seed/posts'
import { useWishes, type Wish } from '../seed/wishes'

function find(call: Call, field = 'MicroGuid') {
  return found(
    useWishes(call.world).find(({ guid }) => guid === call.text(field)),
    '心愿不存在或已删除',
  )
}

function unfulfilled(call: Call) {
  const wish = find(call)
  if (wish.fulfilledAt) throw new Refusal('该心愿已达成')
  return wish
}

/**
 * Wishes and the news under them are both posts, so they share these author and time fields.
 */
const written = (call: Call, post: Post) => ({
  ...postFields(call, post),
  AddUserGuid: post.author.guid,
  AddUserName: post.author.name,
  PostTime: post.time,
})

/**
 * The explicit fields come after the two spreads, so they win where names collide. A wish that
 * needs 3 people and has 1 receiver gets a DifferenceCount of 2.
 */
const record = (call: Call, wish: Wish) => ({
  ...written(call, wish),
  ...wish.whereabouts,
  MicroGuid: wish.guid,
  MicroTitle: wish.title,
  MicroContent: wish.text,
  TopicName: wish.topic ?? '',
  NeedPeopleCount: wish.needed,
  RecordPeopleCount: wish.receivers.length,
  DifferenceCount: wish.needed - wish.receivers.length,
  IsFinished: flag(!!wish.fulfilledAt),
  ShareHtmlUrl: `https://share.example/wish/${wish.guid}`,
  IsExample: flag(!!wish.example),
  ContentUrl: encodeURIComponent(`${call.base}/party-branch/moru/v1/get/microaspiration/sample`),
})

const list = (call: Call, shown: (wish: Wish) => boolean) =>
  pageOrNoMore(call, useWishes(call.world).filter(shown), (wish) => record(call, wish))

/**
 * These are request field names and also the keys they are stored and returned under. A name added
 * here is saved with new wishes and appears in their records with no other change.
 */
const WHEREABOUTS = 'Contacts ContactNumber CoverServicePerson SignAddress SignPosition Latitude Longitude'

export const routes: Routes = {
  '/moru/v1/get/microaspiration/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    // The caller's own wishes are listed whatever their state, and Optype is not read.
    if (call.number('DataType') === 2) return list(call, ({ author }) => author === signedInMember(call))
    // -1 shows everything, 1 the fulfilled wishes, and other values those that can still be taken.
    // A wish needing 2 people that has 2 receivers but is not fulfilled therefore shows up only
    // under -1.
    const state = call.number('Optype', -1)
    return list(
      call,
      ({ fulfilledAt, needed, receivers }) =>
        state === -1 || (state === 1 ? !!fulfilledAt : !fulfilledAt && receivers.length < needed),
    )
  },
  '/moru/v1/get/microaspiration/partymeber/list': (call) =>
    list(call, ({ receivers }) => receivers.includes(signedInMember(call))),
  '/moru/v1/get/microaspiration/guid': (call) => {
    signedIn(call)
    return one(record(call, find(call)))
  },
  '/moru/v1/get/microaspiration/sample': (call) => {
    const { title, text } = find(call, 'Guid')
    return one({ NewsTitle: title, NewsContent: text })
  },
  '/moru/v1/get/microaspiration/member/list': (call) => {
    signedIn(call)
    return pageOrNoMore(call, find(call).receivers, ({ guid, name, headPhoto }) => ({
      PartyMemberGUID: guid,
      TrueName: name,
      HeadPhotoUrl: pictureUrl(call, headPhoto),
    }))
  },
  '/moru/v1/get/microaspiration/dynamic/list': (call) => {
    signedIn(call)
    return pageOrNoMore(call, find(call).dynamics, (post) => ({
      ...written(call, post),
      DynamicContent: post.text,
    }))
  },
  '/moru/v1/get/microaspiration/complete/list': (call) => {
    signedIn(call)
    // The completion entry is not stored. It is made from the wish with the fulfilment time in
    // place of the posting time and without the wish's pictures.
    const { fulfilledAt: time, ...wish } = find(call)
    // An unfulfilled wish answers with the NO_MORE code, so the client gets an empty result and
    // not a missing wish.
    if (!time) throw new Refusal('暂无数据', NO_MORE)
    return one({
      ...written(call, { ...wish, time, pictures: [] }),
      CompleteContent: '感谢每一位伸出援手的同志！',
    })
  },

  '/moru/v1/post/microaspiration': (call) => {
    call.need('MicroTitle', 'Contacts', 'ContactNumber', 'CoverServicePerson')
    useWishes(call.world).unshift({
      ...newPost(call, signedInMember(call), 'MicroContent'),
      title: call.text('MicroTitle'),
      needed: call.number('NeedPeopleCount', 1),
      whereabouts: Object.fromEntries(WHEREABOUTS.split(' ').map((name) => [name, call.text(name)])),
      receivers: [],
      dynamics: [],
    })
    return done
  },
  '/moru/v1/post/microaspiration/receive': (call) => {
    // receivers is the wish's own array, so the push below changes the stored wish.
    const [me, { receivers, needed }] = [signedInMember(call), unfulfilled(call)]
    if (receivers.includes(me)) throw new Refusal('您已领取该心愿')
    // With needed at 2, the second member still gets in and the third is refused.
    if (receivers.length >= needed) throw new Refusal('领取人数已满')
    receivers.push(me)
    return done
  },
  '/moru/v1/post/microaspiration/recentnews': (call) => {
    const [me, wish] = [signedInMember(call), unfulfilled(call)]
    // The author may report news without having taken the wish.
    if (wish.author !== me && !wish.receivers.includes(me)) throw new Refusal('领取心愿后才能发动态', 403)
    wish.dynamics.unshift(newPost(call, me, 'Content'))
    return done
  },
  '/moru/v1/post/microaspiration/finished': (call) => {
    const wish = unfulfilled(call)
    // People are compared as objects, which works because the store holds the same person object
    // that signing in yields.
    if (wish.author !== signedIn(call)) throw new Refusal('只有发布人可以确认达成', 403)
    // This one assignment closes the wish: from now on unfulfilled refuses it.
    wish.fulfilledAt = call.world.now()
    return done
  },
  '/moru/v1/delete/microaspiration': (call) => {
    removePost(useWishes(call.world), find(call), signedIn(call))
    return done
  },
  '/moru/v1/delete/microaspiration/dynamic': (call) => {
    // The request gives only the guid of the news entry, so the wishes are searched for the one
    // that holds it.
    for (const wish of useWishes(call.world)) {
      const post = wish.dynamics.find(({ guid }) => guid === call.text('Guid'))
      if (!post) continue
      removePost(wish.dynamics, post, signedIn(call), wish)
      return done
    }
    throw new Refusal('动态不存在或已删除', 404)
  },
}
