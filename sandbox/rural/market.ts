/*
 * Holds what the rural markets share: the token check, paging, finding and removing posts, reading
 * a published form, and small formatters for a post's fields. The market modules build their
 * handlers from these and keep their own stores, which they pass in as arrays. It also serves
 * uploads, a shop page and the drawn icons that the category lists link to.
 */
import { randomUUID } from 'node:crypto'
import { NO_MORE } from '@/core/replies'
import { Refusal, Sent, type Call, type Routes } from '../frame/call'
import { escapeHtml, htmlPage } from '../frame/html'
import { done, many } from '../frame/replies'
import { found, takeOut } from '../frame/rows'
import { settings } from '../frame/settings'
import { timeText } from '../frame/times'
import { keepFile, pictureUrl } from '../frame/uploads'
import type { Post } from '../seed/rural'

// What the rural cloud's markets have in common.

/** Refuses calls without the application's token. */
export const withToken = (all: Routes): Routes =>
  Object.fromEntries(
    Object.entries(all).map(([path, answer]) => [
      path,
      (call: Call) => {
        // Checked on each call before the handler runs, so a refused call changes nothing.
        if (call.text('token') !== settings.tokens.USER_CENTER_TOKEN) throw new Refusal('令牌无效', 401)
        return answer(call)
      },
    ]),
  )

/**
 * Pages count from 1. A size of 0 falls back to 10, which a plain default for a missing value
 * wouldn't do.
 */
export const pageOf = <Row>(call: Call, rows: Row[]) =>
  call.page(rows, call.number('pageIndex', 1), call.number('pageSize') || 10)

/** For lists that tell their end by a code, and not by an empty page. */
export function rowsOrNoMore(rows: unknown[]) {
  if (!rows.length) throw new Refusal('没有数据', NO_MORE)
  return many(rows)
}

/**
 * Looks up the id from the path in the given posts only, so a caller narrows the search by passing
 * a filtered array.
 */
export function requestedPost<One extends Post>(call: Call, posts: One[]) {
  return found(
    posts.find(({ id }) => id === call.params.id),
    '没有数据',
    NO_MORE,
  )
}

/**
 * Needs the stored array itself: taking a post out of a filtered copy would leave it in the store.
 */
export function remove(call: Call, posts: Post[]) {
  takeOut(posts, requestedPost(call, posts))
  return done
}

/** The record of a publishing form. */
export const published = (call: Call) => JSON.parse(call.text('data')) as Record<string, string>

/**
 * The fields that each market's new post has in common. Pictures come as one comma-separated text;
 * the filter is needed because splitting an empty text gives one empty name.
 */
export const newPost = (call: Call, publisher = '', pictures = '') => ({
  id: randomUUID(),
  village: '临江村',
  time: call.world.now(),
  publisher,
  pictures: pictures.split(',').filter(Boolean),
})

const ESCAPES: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"' }
/**
 * Replaces in a single pass, so "&amp;lt;" becomes "&lt;" and isn't decoded a second time.
 */
export const unescaped = (text = '') => text.replace(/&(lt|gt|amp|quot);/g, (_, name) => ESCAPES[name]!)

export const timeOf = ({ time }: Post) => timeText(time)
export const cover = (call: Call, { pictures }: Post) => pictureUrl(call, pictures[0] ?? '')
export const album = (call: Call, { pictures }: Post) =>
  pictures.map((one) => pictureUrl(call, one)).join(',')
export const address = ({ village }: Post) => `云江省清河县${village}`
/**
 * Uses the first character of the name, which must not be empty. The address is answered by the
 * signs route below.
 */
export const sign = (call: Call, name: string) => `${call.base}/rural/signs/${encodeURIComponent(name[0]!)}`

export const routes: Routes = {
  ...withToken({
    '/v2/uploadImges.do': (call) => many(call.files.map((file) => keepFile(call, file).FileUrl)),
  }),
  '/shop': () => htmlPage('清河田园网店', '<p>这里是供应商自己的网店。</p>'),
  // The icon of a type: its first character on a tint.
  '/signs/:character': ({ params }) => {
    const { character = '' } = params
    // The same character gets the same hue each time: "A" is 65, and 65 * 47 = 3055, which leaves
    // 175. An empty one counts as 0.
    const hue = ((character.codePointAt(0) ?? 0) * 47) % 360
    return new Sent(
      'image/svg+xml',
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 48 48"><path d="M0 0h48v48H0z" fill="hsl(${hue} 60% 92%)"/>` +
        `<text x="24" y="32" font-size="22" font-family="sans-serif" font-weight="600" text-anchor="middle" fill="hsl(${hue} 55% 34%)">${escapeHtml(character)}</text></svg>`,
    )
  },
}
