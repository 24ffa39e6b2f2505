/*
 * Lists the signed-in member's custom notices: messages sent to their global id under the topic
 * customNotice, each cut down to its title and time of issue, then paged.
 */
import type { Routes } from '../frame/call'
import { paged } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { useMessages } from '../seed/messages'
import { globalId } from '../seed/people'

export const routes: Routes = {
  '/moru/v1/get/custom/notice/users/list': (call) => {
    const me = globalId(signedInMember(call))
    const notices = useMessages(call.world).filter(({ to, topic }) => to === me && topic === 'customNotice')
    const lines = notices.map(({ title, issued }) => ({ NoticeDesc: title, AddTime: issued, IsExample: 0 }))
    return paged(call, lines)
  },
}
