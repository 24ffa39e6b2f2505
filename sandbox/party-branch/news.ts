/*
 * Serves the news columns of branches and lets administrators publish, edit and delete items.
 * Reading accepts the public token, and the list then settles whose columns to show through
 * askedBranch. Writing needs an administrator, and changes to an existing item also pass through
 * ownItem, which ties it to the caller's branch. The handlers that write change the array from
 * useBranchNews in place, with written checking the editable fields for new and edited items
 * alike.
 */
import type { FileEntity } from '@/core/uploads'
import { Refusal, type Call, type Routes } from '../frame/call'
import { plainText } from '../frame/html'
import { done, one, pageOrNoMore } from '../frame/replies'
import { allow, ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { settings } from '../frame/settings'
import {
  branchNewsDetail,
  branchNewsRow,
  OPENNESS,
  useBranchNews,
  visibleNews,
  type BranchNews,
} from '../seed/branch-news'
import { RIVER, useBranches } from '../seed/branches'
import { guid } from '../seed/identifiers'

function find(call: Call, id: string) {
  return found(
    useBranchNews(call.world).find((news) => news.guid === id),
    '内容不存在或已删除',
  )
}

/** The item, when the caller administers the branch that published it. */
export function ownItem(call: Call, id: string) {
  const item = find(call, id)
  ownBranch(signedInAdministrator(call), item.branch.OrganizID)
  return item
}

/**
 * The branch whose columns are read: a member's own or, with the public token, the one that the call names.
 * Everybody may read those of the group company.
 */
function askedBranch(call: Call) {
  // The group's code opens its columns to a signed-in member too, who would otherwise get their
  // own branch.
  const ofGroup = call.text('OrganizCode') === settings.PERMISSION_ORG_CODE
  if (call.text('Token') !== settings.tokens.COMMON_TOKEN && !ofGroup)
    return signedInMember(call).member.branch
  const branches = useBranches(call.world)
  const named = branches.find(({ OrganizCode }) => OrganizCode === call.text('OrganizCode'))
  // An unknown code falls back to RIVER, which therefore has to exist among the branches.
  return named ?? branches.find(({ OrganizID }) => OrganizID === RIVER)!
}

function written(call: Call) {
  // Emptiness is judged on the plain text, so content must hold more than markup, but it is stored
  // just as it was sent.
  const text = plainText(call.text('NewsContent'))
  if (!call.text('NewsTitle').trim() || !text) throw new Refusal('标题或内容不能为空')
  return {
    title: call.text('NewsTitle'),
    content: call.text('NewsContent'),
    pictures: call.list<FileEntity>('FileEntityList'),
    attachments: call.list<FileEntity>('AttachEntityList'),
  }
}

export const routes: Routes = {
  '/moru/v1/get/news/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    const branch = askedBranch(call)
    const word = call.text('KeyWord')
    // Without a column the call reads OPENNESS, and an empty word matches every title.
    const rows = visibleNews(call, branch, call.text('Identifer') || OPENNESS).filter(({ title }) =>
      title.includes(word),
    )
    return pageOrNoMore(call, rows, (row) => branchNewsRow(call, row))
  },
  '/moru/v1/get/news/guid': (call) => {
    allow(call, 'COMMON_TOKEN')
    return one(branchNewsDetail(call, find(call, call.text('Guid'))))
  },
  '/moru/v1/post/news': (call) => {
    const { branch } = signedInAdministrator(call).member
    const items = useBranchNews(call.world)
    // The guid is made from the number of items and the time together. The number alone would come
    // round again after a deletion, and the time alone would be shared by two items posted at the
    // same instant.
    const item: BranchNews = {
      ...written(call),
      guid: guid(`news ${items.length} ${call.world.now()}`),
      branch,
      column: call.text('Identifer') || OPENNESS,
      time: call.world.now(),
      example: false,
    }
    items.push(item)
    return done
  },
  '/moru/v1/post/news/edite': (call) => {
    const item = ownItem(call, call.text('NewsGuid'))
    // An edit without a column leaves the item where it is. Its guid, branch and time are not in
    // the assigned fields, so they stay as published.
    Object.assign(item, written(call), { column: call.text('Identifer') || item.column })
    return done
  },
  '/moru/v1/delete/information/inforid': (call) => {
    const item = ownItem(call, call.text('Guid'))
    const items = useBranchNews(call.world)
    takeOut(items, item)
    return done
  },
}
