import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { MINUTES, branchNewsRow, visibleNews } from '../seed/branch-news'
import { useMessages } from '../seed/messages'
import { globalId } from './member-record'

export const routes: Routes = {
  '/moru/v1/get/notice/list': (call) => {
    const rows = visibleNews(call, signedInMember(call).member.branch, MINUTES)
    return many(
      call.page(rows).map((row) => branchNewsRow(call, row)),
      rows.length,
    )
  },
  '/moru/v1/get/custom/notice/users/list': (call) => {
    const me = globalId(signedInMember(call))
    const notices = useMessages(call.world).filter(({ to, topic }) => to === me && topic === 'customNotice')
    const lines = notices.map(({ title, issued }) => ({ NoticeDesc: title, AddTime: issued, IsExample: 0 }))
    return many(call.page(lines), lines.length)
  },
}
