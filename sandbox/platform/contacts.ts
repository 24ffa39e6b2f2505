/*
 * Answers two address-book requests for a signed-in clerk. The group list comes from the fixed
 * table of books, picked by number. The text message stores nothing: it checks two fields and
 * confirms.
 */
import type { Routes } from '../frame/call'
import { done, paged } from '../frame/replies'
import { signedInClerk } from '../frame/rights'
import { found } from '../frame/rows'

/** Groups and their sizes in the public, the shared and the private address book. */
const BOOKS: Record<string, number>[] = [
  { 镇村干部: 46, 村民小组长: 28, 防汛值班人员: 12 },
  { 各村代办员: 9, 网格员: 31 },
  { 结对帮扶户: 6, 新建分组: 0 },
]

export const routes: Routes = {
  '/moru/get/contact/group/list': (call) => {
    signedInClerk(call)
    const type = call.number('DataType')
    const book = found(BOOKS[type], '通讯录不存在')
    // An id joins book and position: the second group of book 1 gets 1 * 10 + 1 + 1 = 12. Ids stay
    // distinct while a book has ten groups or fewer.
    const groups = Object.entries(book).map(([GroupName, PeopleCount], at) => ({
      GroupID: type * 10 + at + 1,
      GroupName,
      PeopleCount,
    }))
    return paged(call, groups)
  },
  '/moru/post/contact/group/sms': (call) => {
    signedInClerk(call)
    call.need('GroupID', 'SMSContent')
    return done
  },
}
