import type { Call } from '../frame/call'
import { article, articleHtml } from './articles'
import { guid } from './identifiers'

/** The columns of the app's own back end, with the number of items in each. */
const columns: Record<string, number> = {
  rcsl: 14,
  zcyz: 12,
  rcjh: 12,
  zpgg: 23,
  news_1017: 12,
  news_1018: 12,
  news_1019: 12,
  news_1020: 12,
}

/** Columns whose items are outside sites. */
const sites: Record<string, string[]> = {
  rmwz: ['云江人才网', '清河招聘', '青年就业港', '工匠之家', '大学生村官', '返乡创业'],
  yqzp: ['清河工业园', '青石物流园', '云山食品园', '枫林科创园'],
  arzs: ['AR展厅'],
  zxzt: ['网上展厅'],
}

function item(call: Call, code: string, order: number) {
  const column = Object.keys({ ...columns, ...sites }).indexOf(code)
  const { title, intro, pictures, time } = article(call.world, order, column + 1)
  const Guid = guid(`site news ${code} ${order}`)
  return {
    Id: (column + 1) * 1000 + order,
    Guid,
    NewsGuid: Guid,
    ClassId: 1000 + column,
    NewsTitle: title,
    NewsIntro: intro,
    // Relative to the app's web server.
    ThemePic: order % 3 === 2 || code === 'zpgg' ? '' : `uploads/news/${pictures[0]}`,
    RegionName: '云江省清河县',
    AddTime: time,
    ContentUrl: `${call.base}/app-api/api/v1/news/detail?code=${code}&order=${order}`,
    LinkUrl: '',
    NewsClicks: 40 + order,
    IsExample: 0,
  }
}

export function siteNews(call: Call, code: string) {
  const names = sites[code]
  if (!names) return Array.from({ length: columns[code] ?? 0 }, (_, order) => item(call, code, order))
  return names.map((NewsTitle, order) => ({
    ...item(call, code, order),
    NewsTitle,
    LinkUrl: `${call.base}/mobile-site/${code}-${order + 1}`,
  }))
}

export function siteNewsDetail(call: Call, code: string, order: number) {
  const row = siteNews(call, code)[order]
  if (!row) return undefined
  const { paragraphs, pictures } = article(call.world, order, Object.keys(columns).indexOf(code) + 1)
  return {
    ...row,
    NewsOrigin: '清河县人才服务中心',
    AddTime: new Date(row.AddTime).toLocaleString('sv-SE').slice(0, 16),
    NewsContent: articleHtml(paragraphs, [`uploads/news/${pictures[0]}`]),
    NewsAuthor: '编辑：苏晴',
    LinkUrl: '',
    shareUrl: `${call.base}/mobile-site/${code}-${order + 1}`,
    FileEntityList:
      order % 4 === 1
        ? [{ FileID: 1, FileName: '报名须知.pdf', FileUrl: `uploads/news/study-plan.pdf` }]
        : [],
  }
}
