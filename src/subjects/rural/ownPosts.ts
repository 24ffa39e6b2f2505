import { type Question, useAction } from '@/components/action'
import { type Load, usePagedList } from '@/components/pagedList'
import { LOADING, MAY_HAVE_ARRIVED } from '@/core/messages'
import type { Coded } from '@/core/replies'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import type { Listing } from './listings'
import { usePublisherId } from './viewer'

/** The code of a refusal whose text is meant for users. */
const MEANT_FOR_USERS = 1002

type Send = (listing: Listing) => Promise<Answer<Coded>>

/** What a clerk has published in one market, and what can be done with a post, by the buttons' labels. */
export function useOwnPosts(
  load: (index: number, userId: string) => ReturnType<Load<Listing>>,
  sends: { 置顶?: Send; 删除: Send },
) {
  const win = useWindow()
  const publisherId = usePublisherId()
  const list = usePagedList(async (index) => {
    const publisher = await publisherId()
    return publisher.ok ? load(index, publisher.userId) : publisher
  })

  const action = (verb: string, send: Send) =>
    useAction({
      confirm: [`确认${verb}？`, `确认${verb}该条信息？`, '是', '否'] satisfies Question,
      waiting: LOADING,
      send,
      failed(text, reply) {
        const isMeant = Number(reply?.StateCode) === MEANT_FOR_USERS || text === MAY_HAVE_ARRIVED
        win.toast(isMeant ? text : `${verb}失败`)
      },
      done(_reply, { id, side }) {
        win.toast(`${verb}成功`)
        // What is offered and what is wanted are numbered apart.
        const isGone = (listing: Listing) => listing.id === id && listing.side === side
        void (verb === '删除' ? list.takeOut(isGone) : list.renew())
      },
    }).run

  const actions = Object.fromEntries(Object.entries(sends).map(([verb, send]) => [verb, action(verb, send)]))
  return { list, actions }
}
