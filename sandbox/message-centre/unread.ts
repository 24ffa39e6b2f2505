/*
 * Counts a user's unread messages and removes messages for the caller, both on the message list
 * held by the call's world.
 */
import type { Routes } from '../frame/call'
import { mic } from '../frame/replies'
import { signedIn, signedInMember } from '../frame/rights'
import { globalId } from '../party-branch/member-record'
import { useMessages } from '../seed/messages'

/** Unread for everybody, besides what was pushed. */
const STANDING = 3

export const routes: Routes = {
  '/app/apiv1/message/center/unReadCount': (call) => {
    signedIn(call)
    call.need('userId')
    const unread = useMessages(call.world).filter(({ to, read }) => to === call.text('userId') && !read)
    // Two matching unread messages give an answer of 5.
    return mic(STANDING + unread.length)
  },
  '/app/apiv1/message/center/remove': (call) => {
    const me = globalId(signedInMember(call))
    const messages = useMessages(call.world)
    const kept = messages.filter(({ id, to }) => to !== me || !call.list('MessageId').includes(id))
    // Refills the same array in place, since other handlers read the shared list and not the local
    // copy.
    messages.splice(0, Infinity, ...kept)
    return mic(null)
  },
}
