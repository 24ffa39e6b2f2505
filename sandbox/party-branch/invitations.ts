/*
 * Both lists identify people by their global identifier, and the push route takes the same
 * identifiers in UserList and stores them as the receivers of its messages. The lists are open to
 * members, while pushing requires an administrator.
 */
import { randomUUID } from 'node:crypto'
import type { Routes } from '../frame/call'
import { done, paged } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { useMessages } from '../seed/messages'
import { globalId, membersOf } from '../seed/people'
import { floatingIn } from './members'

/** People who can be invited to a meeting or theme day, and the messages that tell them. */
export const routes: Routes = {
  '/moru/v1/get/partymeber/simple/list': (call) => {
    const rows = membersOf(call.world, signedInMember(call).member.branch.OrganizID).map((one) => ({
      TrueName: one.name,
      PartyMemberGUID: one.guid,
      strMemberGloabId: globalId(one),
      HeadImages: pictureUrl(call, one.headPhoto),
    }))
    return paged(call, rows)
  },
  '/moru/v1/get/flow/partymember/inflow/list': (call) => {
    const { OrganizID } = signedInMember(call).member.branch
    // People floating in are kept apart from the branch's own members, hence the separate list
    // with name and picture nested under BaseInfo.
    const rows = floatingIn(call.world, OrganizID).map((one) => ({
      GloabId: globalId(one),
      BaseInfo: { PartyMemberName: one.name, HeadImages: pictureUrl(call, one.headPhoto) },
    }))
    return paged(call, rows)
  },
  '/moru/v1/post/custom/notice/push': (call) => {
    signedInAdministrator(call)
    call.need('ForeignGuid', 'NoticeTitle')
    // Each receiver gets a message with its own identifier and read state. New messages go to the
    // front. An empty UserList adds nothing and is still answered as done.
    for (const { UserGloabId } of call.list<{ UserGloabId: string }>('UserList'))
      useMessages(call.world).unshift({
        id: randomUUID().replaceAll('-', ''),
        to: UserGloabId,
        topic: 'meeting',
        type: call.number('ForeignType') === 2 ? 'ztdr' : 'shyk',
        title: call.text('NoticeTitle'),
        foreignId: call.text('ForeignGuid'),
        issued: call.world.now(),
        read: false,
      })
    return done
  },
}
