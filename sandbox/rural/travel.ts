/*
 * Serves the travel market: its types, and offers which users list, publish and delete. Offers
 * live in the world's store; each reply filters or finds them there and maps them to the app's
 * field names. The shared market helpers do the token check, paging and removal.
 */
import type { Call } from '../frame/call'
import { done, many } from '../frame/replies'
import { TRAVEL_TYPES, useTravel, type Post } from '../seed/rural'
import {
  address,
  album,
  requestedPost,
  cover,
  newPost,
  pageOf,
  published,
  remove,
  sign,
  rowsOrNoMore,
  timeOf,
  unescaped,
  withToken,
} from './market'

/**
 * The kind counts types from one, so "2" is the type at index 1. Names are unescaped here because
 * they may be stored with HTML entities.
 */
const offer = (call: Call, one: Post) => ({
  guid: one.id,
  travelname: unescaped(one.name),
  travelimg: cover(call, one),
  typename: TRAVEL_TYPES[Number(one.kind) - 1],
  villagename: one.village,
  travelintro: one.text,
  createtime: timeOf(one),
  regionname: address(one),
  personname: unescaped(one.person),
  persontel: one.phone,
  original: album(call, one),
})

const offers = (call: Call, wanted: (one: Post) => boolean) =>
  pageOf(call, useTravel(call.world).filter(wanted)).map((one) => offer(call, one))

/**
 * A type's guid is its position plus one, the same number an offer's kind holds. The general list
 * refuses an empty page with the no-more code, while the target list and a user's own list answer
 * with an empty one.
 */
export const routes = withToken({
  '/v2/get/dsTravelTypeList.do': (call) =>
    many(
      TRAVEL_TYPES.map((typename, order) => ({
        guid: String(order + 1),
        typename,
        typeimg: sign(call, typename),
      })),
    ),
  '/v2/get/xclyTargetList.do': (call) => many(offers(call, ({ kind }) => kind === '2')),
  '/v2/get/dsTravelList.do': (call) =>
    rowsOrNoMore(offers(call, ({ kind }) => kind.startsWith(call.text('type')))),
  '/v2/get/myTravelList.do': (call) => {
    call.need('userId')
    return many(offers(call, ({ publisher }) => publisher === call.text('userId')))
  },
  '/v2/get/dsTravel/:id.do': (call) => many([offer(call, requestedPost(call, useTravel(call.world)))]),
  '/v2/post/dsTravel.do': (call) => {
    // The form's name is the contact person, and travelName is the offer's title.
    const { userId, imgs, travelName = '', type = '', name = '', tel = '', intro = '' } = published(call)
    const texts = { name: travelName, kind: type, person: name, phone: tel, text: intro }
    useTravel(call.world).unshift({ ...newPost(call, userId, imgs), ...texts })
    return done
  },
  '/v2/delete/dsTravel/:id.do': (call) => remove(call, useTravel(call.world)),
})
