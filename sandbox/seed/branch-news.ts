/*
 * Seeds each base branch with items for its columns, then shapes them for lists and detail pages.
 * The seed derives an item's GUID, files, age and example flag from its place in the column's
 * list, so inserting or reordering titles changes the items that follow. visibleNews selects and
 * sorts, branchNewsRow builds the short form, and branchNewsDetail widens that same row.
 */
import type { FileEntity } from '@/core/uploads'
import type { Call } from '../frame/call'
import { plainText } from '../frame/html'
import { pictureUrl, served } from '../frame/uploads'
import { DAY, seed } from '../frame/world'
import { articleHtml } from './articles'
import { GROUP, baseBranches, type Branch } from './branches'
import { GROUP_COLUMNS } from './group-company'
import { guid } from './identifiers'
import { LESSONS } from './study-texts'

/** An item of a branch's own columns: openness, minutes and others. */
export interface BranchNews {
  guid: string
  /**
   * Its code decides who sees the item in visibleNews: a viewer at "36.010." gets those of
   * "36.010.001.", but not the other way round.
   */
  branch: Branch
  /** The column, such as "news_1002". */
  column: string
  title: string
  /** Markup, as it was written. */
  content: string
  pictures: FileEntity[]
  attachments: FileEntity[]
  time: number
  /**
   * Set on the last row of a column, whatever its title says, so an example text has to stay at
   * the end.
   */
  example: boolean
  /** Only for minutes. */
  meeting?: { kind: string; names: string; time: number }
}

export const OPENNESS = 'news_1002'
export const MINUTES = 'news_1003'

/**
 * The id comes from the name alone, so one file under two titles keeps one FileID. The type is
 * what follows the first dot: "study-plan.pdf" gives "pdf", and a name without a dot gives an
 * empty type.
 */
export const ownFile = (name: string, title: string): FileEntity => ({
  FileID: guid(name),
  FileName: title,
  FileUrl: name,
  FileType: name.split('.')[1] ?? '',
  RelativeUrl: `/pictures/${name}`,
  FileSize: 173_178,
})

/** Titles of branches' news, each with the middle of its text. */
const texts: Record<string, [title: string, text: string][]> = {
  [OPENNESS]: [
    [
      '第四季度党费收缴情况公示',
      '本季度应缴党费已全部收齐，并按规定上缴。个人缴纳情况可在“党费收缴”中查询。',
    ],
    [
      '关于拟确定发展对象的公示',
      '经支部委员会研究，拟确定两名同志为发展对象。公示期五个工作日，如有意见请向支部反映。',
    ],
    ['困难党员帮扶资金使用情况', '本年度共帮扶六户，资金用于医疗补助和房屋修缮，票据由纪检委员审核。'],
    ['村级活动场所维修项目公开', '维修内容包括屋顶防水和门窗更换，经三家比选确定施工单位，预计月底完工。'],
    ['党员联系群众分片名单', '每名党员联系五至八户，每月至少走访一次，收集的问题在支部会议上逐条研究。'],
    ['年度工作计划完成情况', '年初确定的十二件实事已完成十件，其余两件正在办理，进展情况每月更新。'],
    [
      '志愿服务时长统计',
      '全年开展志愿服务二十一次，累计四百六十小时。时长排名靠前的同志将在年终会议上表扬。',
    ],
    ['支部委员分工调整说明', '因工作需要，对宣传和纪检工作的分工作了调整，联系电话见公开栏。'],
    ['学习资料采购公示', '采购图书八十册，放置在党群服务中心，党员和群众均可借阅。'],
    ['意见箱第三季度办理结果', '共收到意见十四条，已答复十四条，办结十二条。路灯增设事项列入下季度计划。'],
    ['评选优秀党员结果公示', '经民主评议和支部大会表决，产生本年度优秀党员三名。'],
    ['主题党日活动经费公开', '活动经费用于场地、资料和交通，结余转入下次活动。'],
    ['党务公开示例', '这是一篇示例，供支部撰写公开内容时参考。'],
  ],
  // The columns of the two studies
  ...Object.fromEntries(
    ['news_1013', 'news_1014', 'news_1015'].map((column, at) => [
      column,
      LESSONS.slice(at * 2).map(([title, intro, text]) => [title, intro + text]),
    ]),
  ),
  [MINUTES]: [
    ['支部党员大会会议记录', '会议学习了冬季农业生产政策，讨论了明年的工作安排，并进行了表决。'],
    ['支委会会议记录', '会议研究了困难家庭帮扶名单，明确了走访分工。'],
    ['主题党日活动记录', '与会党员交流了为群众办实事的体会，提出六条建议。'],
    ['党课学习记录', '本次党课以身边的事例为主线，课后进行了讨论。'],
    ['会议记录示例', '这是一篇示例，供支部撰写会议记录时参考。'],
  ],
}

/**
 * For branches other than the group's, spreading `false` adds no columns. Item 0 is a sixth of a
 * day old and each next one four days older, so item 2 was posted 8 days and 4 hours ago. A
 * meeting counts from a quarter of a day instead, which puts it two hours before its minutes.
 */
export const useBranchNews = seed((world): BranchNews[] =>
  baseBranches(world).flatMap((branch) =>
    Object.entries({ ...texts, ...(branch.OrganizID === GROUP && GROUP_COLUMNS) }).flatMap(([column, rows]) =>
      rows.map(([title, text], order) => ({
        guid: guid(`${column} ${branch.OrganizID} ${order}`),
        branch,
        column,
        title,
        content: articleHtml([text, `${branch.OrganizShortName}　联系电话见支部公开栏。`]),
        pictures:
          order % 3 === 1
            ? []
            : [`room-${(order % 4) + 1}.jpg`, `landscape-${(order % 12) + 1}.jpg`].map((name) =>
                ownFile(name, name),
              ),
        attachments: order % 4 === 0 ? [ownFile('study-plan.pdf', '冬季学习安排.pdf')] : [],
        time: world.now() - DAY / 6 - order * 4 * DAY,
        example: order === rows.length - 1,
        ...(column === MINUTES && {
          meeting: {
            kind: order === 2 ? '主题党日' : '党支部委员会议',
            names: '张国强、王秀兰、李明辉、赵红梅',
            time: world.now() - DAY / 4 - order * 4 * DAY,
          },
        }),
      })),
    ),
  ),
)

/** A column as members of the branch see it: their own and those of the branches below, newest first. */
export const visibleNews = (call: Call, branch: Branch, column: string) =>
  useBranchNews(call.world)
    .filter((item) => item.column === column && item.branch.OrganizCode.startsWith(branch.OrganizCode))
    .sort((one, other) => other.time - one.time)

export function branchNewsRow(call: Call, item: BranchNews) {
  // Markup goes before the cut, so the 80 characters are spent on text and no tag is split.
  const text = plainText(item.content)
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
    ClassName: item.meeting?.kind,
  }
}

/**
 * Without a meeting the names are empty and the date is 0, while the row's ClassName is undefined.
 */
export const branchNewsDetail = (call: Call, item: BranchNews) => ({
  ...branchNewsRow(call, item),
  NewsContent: item.content,
  FileEntityList: served(call, item.pictures),
  AttachEntityList: served(call, item.attachments),
  MeetingSignNames: item.meeting?.names ?? '',
  MeetingDate: item.meeting?.time ?? 0,
})
