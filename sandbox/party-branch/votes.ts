import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { DAY } from '../frame/world'
import { guid } from '../seed/identifiers'

export const routes: Routes = {
  '/moru/v1/get/vote/list': (call) => {
    const { member } = signedInMember(call)
    const now = call.world.now()
    const rows = ['推荐年度优秀党员', '村口广场健身器材选址', '选出你最喜欢的一堂党课'].map(
      (VoteTitle, order) => ({
        Guid: guid(`vote ${member.branch.OrganizID} ${order}`),
        VoteTitle,
        VoteThemUrl: pictureUrl(call, `poster-${7 - order}.jpg`),
        StartTime: now - (order * 9 + 2) * DAY,
        EndTime: now + (5 - order * 9) * DAY,
        ContentUrl: '',
        IsExample: 0,
      }),
    )
    return many(call.page(rows), rows.length)
  },
}
