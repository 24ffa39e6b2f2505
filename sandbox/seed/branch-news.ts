import type { Call } from '../frame/call'
import { pictureUrl } from '../frame/uploads'
import { seed } from '../frame/world'
import { article, articleHtml } from './articles'
import { useBranches, type Branch } from './branches'
import { guid } from './identifiers'

export interface FileEntity {
  FileID: string
  FileName: string
  FileUrl: string
  FileType: string
  RelativeUrl: string
  FileSize?: number
}

/** An item of a branch's own columns: openness, minutes and others. */
export interface BranchNews {
  guid: string
  branch: Branch
  /** The column, such as "news_1002". */
  column: string
  title: string
  /** Markup, as it was written. */
  content: string
  pictures: FileEntity[]
  attachments: FileEntity[]
  time: number
  example: boolean
}

export const OPENNESS = 'news_1002'
export const MINUTES = 'news_1003'

const ownFile = (name: string, title: string): FileEntity => ({
  FileID: guid(name),
  FileName: title,
  FileUrl: name,
  FileType: name.split('.')[1] ?? '',
  RelativeUrl: `/pictures/${name}`,
  FileSize: 173_178,
})

export const useBranchNews = seed((world) => {
  const items: BranchNews[] = []
  for (const branch of useBranches(world).filter(({ OrganizID }) => OrganizID > 100)) {
    for (const [column, length] of [[OPENNESS, 13] as const, [MINUTES, 5] as const]) {
      for (let order = 0; order < length; order++) {
        const { title, paragraphs, pictures, time } = article(
          world,
          order,
          branch.OrganizID + (column === MINUTES ? 5 : 0),
        )
        const example = order === length - 1
        items.push({
          guid: guid(`${column} ${branch.OrganizID} ${order}`),
          branch,
          column,
          title: example ? `【示例】${title}` : title,
          content: articleHtml(paragraphs),
          pictures: order % 3 === 1 ? [] : pictures.slice(0, 2).map((name) => ownFile(name, name)),
          attachments: order % 4 === 0 ? [ownFile('study-plan.pdf', '冬季学习安排.pdf')] : [],
          time,
          example,
        })
      }
    }
  }
  return items
})

/** A column as members of the branch see it: their own and those of the branches below, newest first. */
export const visibleNews = (call: Call, branch: Branch, column: string) =>
  useBranchNews(call.world)
    .filter((item) => item.column === column && item.branch.OrganizCode.startsWith(branch.OrganizCode))
    .sort((one, other) => other.time - one.time)

const served = (call: Call, files: FileEntity[]) =>
  files.map((file) => ({ ...file, FileUrl: pictureUrl(call, file.FileUrl) }))

export function branchNewsRow(call: Call, item: BranchNews) {
  const text = item.content.replace(/<[^>]*>/g, '').trim()
  return {
    Guid: item.guid,
    NewsTitle: item.title,
    NewsIntro: text.slice(0, 80),
    PostTime: item.time,
    UpdateTime: item.time,
    ContentUrl: encodeURIComponent(`${call.base}/party-branch/moru/v1/get/news/guid`),
    IsExample: item.example ? 1 : 0,
    ThemePic: pictureUrl(call, item.pictures[0]?.FileUrl ?? ''),
    NewsClicks: 12,
  }
}

export const branchNewsDetail = (call: Call, item: BranchNews) => ({
  ...branchNewsRow(call, item),
  NewsContent: item.content,
  FileEntityList: served(call, item.pictures),
  AttachEntityList: served(call, item.attachments),
  MeetingSignNames: item.column === MINUTES ? '张国强、王秀兰、李明辉、赵红梅' : '',
  MeetingDate: item.column === MINUTES ? item.time - 7_200_000 : 0,
})
