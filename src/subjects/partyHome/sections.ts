import { reactive } from 'vue'
import { type Coded, rowsOf, succeeded } from '@/core/replies'
import { LOADING, NO_DATAS, REFUSED, failureText } from '@/core/messages'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { MEMBER_ROLE, getPartyRoleId } from '@/core/roles'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useActivityEndpoints } from '@/subjects/activities/endpoints'
import type { Activity } from '@/subjects/activities/records'
import { useBranchEndpoints } from '@/subjects/branch/endpoints'
import type { PartyDocumentItem } from '@/subjects/branch/records'
import { useOwnOpenness } from '@/subjects/branchNews/openness'
import { usePublicNews } from '@/subjects/branchNews/publicNews'
import type { BranchNewsItem, PublicItem } from '@/subjects/branchNews/records'
import { useMeetingEndpoints } from '@/subjects/meetings/endpoints'
import type { ShykMeeting } from '@/subjects/meetings/records'
import { useSiteNews } from '@/subjects/news/siteNews'
import type { SiteNewsItem } from '@/subjects/news/records'
import { useNoticeEndpoints } from '@/subjects/notices/endpoints'
import { usePointsEndpoints } from '@/subjects/points/endpoints'
import type { MonthlyPointsSummary } from '@/subjects/points/records'
import { useVoteEndpoints } from '@/subjects/votes/endpoints'
import type { Vote } from '@/subjects/votes/records'

export interface Sections {
  noticeNotReadNumber: number
  shykList: ShykMeeting[]
  dwgkList: BranchNewsItem[]
  wjxxList: PartyDocumentItem[]
  dyjfItem?: MonthlyPointsSummary
  wstpxList: Vote[]
  /** The service's time when it sent the votes. */
  wstpxSysT: number
  zzhdList: Activity[]
  arzsData?: SiteNewsItem
  zxztData?: SiteNewsItem
}

/** What a section without items says. */
export interface SectionState {
  text: string
  /** Items may yet come, so their room is kept. */
  awaited?: boolean
  /** What a tap on the text does. */
  retry?: () => void
}

const OPEN_TO_ALL = ['openness', 'documents']

/** What the party home shows. A section waits for no other, and one that fails keeps what it showed. */
export function useSections() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token, COMMON_HEADER_GET } = useServices()
  const { getWrapped } = useRequests()
  const { UNREAD_COUNT } = useNoticeEndpoints()
  const { voteList } = useVoteEndpoints()
  const { SHYK_LIST_WAP } = useMeetingEndpoints()
  const getOwnOpenness = useOwnOpenness()
  const getPublic = usePublicNews()
  const { DOCUMENT_API } = useBranchEndpoints()
  const { GET_SCORE_MONTH_API } = usePointsEndpoints()
  const { activityList } = useActivityEndpoints()
  const getSiteNews = useSiteNews()

  const sections: Sections = reactive({
    noticeNotReadNumber: 0,
    shykList: [],
    dwgkList: [],
    wjxxList: [],
    wstpxList: [],
    wstpxSysT: 0,
    zzhdList: [],
  })

  const states = reactive<Record<string, SectionState>>({})
  const asked = new Map<string, number>()

  /** An answer counts only while no newer one is on its way. */
  async function fill<Body extends Coded>(
    section: string,
    question: Promise<Answer<Body>>,
    take: (reply: Body) => Partial<Sections>,
  ) {
    const mine = (asked.get(section) ?? 0) + 1
    asked.set(section, mine)
    if (!states[section] || states[section].retry) states[section] = { text: LOADING, awaited: true }
    const answer = await question
    if (asked.get(section) !== mine) return
    if (!answer.ok) states[section] = { text: failureText(), awaited: true, retry: getAllData }
    else if (!succeeded(answer.body)) states[section] = { text: answer.body.StateInfo || REFUSED }
    else {
      Object.assign(sections, take(answer.body))
      states[section] = { text: NO_DATAS }
    }
  }

  function stateOf(section: string): SectionState {
    if (OPEN_TO_ALL.includes(section) || isMember()) return states[section] ?? { text: LOADING }
    return { text: getUserEntity() ? '仅党员可查看' : '登录后查看' }
  }

  function getNoticeNotReadNumber() {
    const query = { userId: getPartyMemberInfo()?.MemberGloabId }
    const question = win.request(UNREAD_COUNT, { query, headers: COMMON_HEADER_GET })
    return fill('notices', question, ({ Data = 0 }) => ({ noticeNotReadNumber: Data }))
  }

  const shykGetData = () =>
    fill(
      'meetings',
      getWrapped(SHYK_LIST_WAP, { Token, PageIndex: 1, pageSize: 2, MeetingType: '0', MeetingStatus: 0 }),
      (reply) => ({ shykList: rowsOf(reply) }),
    )

  // Whoever belongs to no branch sees what the whole province may read.
  const isMember = () => getPartyRoleId() >= MEMBER_ROLE

  function dwgkGetData() {
    const newest = { PageSize: 2, PageIndex: 1 }
    const question = isMember() ? getOwnOpenness(newest) : getPublic('jw_rutz_dwgk_001', 2, 1)
    return fill('openness', question, (reply) => ({ dwgkList: rowsOf<BranchNewsItem>(reply) }))
  }

  function wjxxGetData() {
    if (!isMember())
      return fill('documents', getPublic('jw_rutz_wjxx_001', 2, 1), (reply) => ({
        wjxxList: rowsOf(reply).map(asDocument),
      }))
    const own = {
      Token,
      OrganizCode: '',
      TypeID: 0,
      PartyMemberGUID: getPartyMemberInfo()?.PartyMemberGUID,
      PageSize: 2,
      PageIndex: 1,
      KeyWord: '',
    }
    return fill('documents', getWrapped(DOCUMENT_API, own), (reply) => ({ wjxxList: rowsOf(reply) }))
  }

  const dyjfGetData = () =>
    fill(
      'points',
      getWrapped(GET_SCORE_MONTH_API, { Token, ApplyTime: '', ScoreType: 0 }),
      ({ EntityT }) => ({ dyjfItem: EntityT }),
    )

  const wstpxGetData = () =>
    fill(
      'votes',
      getWrapped(voteList, { format: 'json', Token, KeyWord: '', DataType: 2, PageSize: 1, PageIndex: 1 }),
      (reply) => ({ wstpxList: rowsOf(reply), wstpxSysT: Number(reply.SystemTime) }),
    )

  const zzhdGetData = () =>
    fill(
      'activities',
      getWrapped(activityList, {
        format: 'json',
        Token,
        CategoryGuid: '',
        DataType: 0,
        IsPublic: 0,
        pageSize: 1,
        pageIndex: 1,
      }),
      (reply) => ({ zzhdList: rowsOf(reply) }),
    )

  function getKIVONewsList(code: 'arzs' | 'zxzt') {
    return fill(code, getSiteNews(code, 1), ({ Data }) => ({ [`${code}Data`]: Data?.[0] }))
  }

  const getAllData = () =>
    Promise.all([
      getNoticeNotReadNumber(),
      shykGetData(),
      dwgkGetData(),
      wjxxGetData(),
      dyjfGetData(),
      wstpxGetData(),
      zzhdGetData(),
      getKIVONewsList('arzs'),
      getKIVONewsList('zxzt'),
    ])

  return { sections, stateOf, getAllData, getNoticeNotReadNumber }
}

/** A document of the province: its detail is a news page. */
const asDocument = (item: PublicItem): PartyDocumentItem => ({
  DocumentGUID: item.DocumentGUID || item.Guid,
  DocumentTitle: item.DocumentTitle || item.NewsTitle,
  PostTime: item.PostTime,
  ContentUrl: item.ContentUrl,
  IsExample: item.IsExample,
  IsPublic: 1,
})
