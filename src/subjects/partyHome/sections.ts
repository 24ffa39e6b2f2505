/*
 * Loads the sections of the party home side by side and keeps, for each, its items and a text for
 * when it has none. `getAllData` starts the loads, and each goes through `fill`, which drops
 * outdated answers, stores items in `sections` and notes success or failure in `states`. `stateOf`
 * turns those notes into what the current user may be told. The role under which the items were
 * loaded is held in `isMember`. When the stored role no longer agrees with it, the old items are
 * cleared and everything is loaded again.
 */
import { ref, shallowReactive } from 'vue'
import { denialOf } from '@/components/denial'
import { useFreshness } from '@/components/freshness'
import { useRecovery } from '@/components/recovery'
import { type Coded, codeOf, isRefusal, rowsOf } from '@/core/replies'
import {
  LOADING,
  NO_DATAS,
  NO_RIGHT,
  SIGN_IN_AGAIN,
  SIGN_IN_FIRST,
  failureText,
  reasonOf,
} from '@/core/messages'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { hasMemberRole } from '@/core/roles'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { renewMember } from '@/subjects/account/ownMember'
import { openSignIn } from '@/subjects/account/windows'
import type { Activity } from '@/subjects/activities/records'
import type { PartyDocumentItem } from '@/subjects/documents/records'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { useMeetingEndpoints } from '@/subjects/meetings/endpoints'
import type { ShykMeeting } from '@/subjects/meetings/records'
import { useSiteNews } from '@/subjects/news/siteNews'
import type { SiteNewsItem } from '@/subjects/news/records'
import { useNoticeEndpoints } from '@/subjects/notices/endpoints'
import { usePointsEndpoints } from '@/subjects/points/endpoints'
import type { MonthlyPointsSummary } from '@/subjects/points/records'
import type { Vote } from '@/subjects/votes/records'
import { useNewest } from './newest'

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
  /** Items may still arrive, so the space for them is kept. */
  awaited?: boolean
  /** What a tap on the text does. */
  retry?: () => void
}

const OPEN_TO_ALL = ['openness', 'documents']
/**
 * The sections whose failure is worth a remark after a reload. Notices and site news aren't among
 * them, so their failures bring no remark.
 */
const WITH_ITEMS = [...OPEN_TO_ALL, 'meetings', 'points', 'votes', 'activities']

/** The sections before anything has come. */
const EMPTY: Sections = {
  noticeNotReadNumber: 0,
  shykList: [],
  dwgkList: [],
  wjxxList: [],
  dyjfItem: undefined,
  wstpxList: [],
  wstpxSysT: 0,
  zzhdList: [],
}

/** What the party home shows. Each section loads on its own, and keeps its items when that fails. */
export function useSections() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped, commonAjaxGet } = useRequests()
  const { UNREAD_COUNT } = useNoticeEndpoints()
  const { SHYK_LIST_WAP } = useMeetingEndpoints()
  const { GET_SCORE_MONTH_API } = usePointsEndpoints()
  const newest = useNewest()
  const getSiteNews = useSiteNews()

  // Only the fields themselves are watched, so a list has to be replaced as a whole; pushing to it
  // would update nothing. The copy keeps `EMPTY` unchanged for later resets.
  const sections: Sections = shallowReactive({ ...EMPTY })
  const states = shallowReactive<Record<string, SectionState>>({})
  // The role at the last load, not the current one. It is compared with `hasMemberRole()` to
  // notice that a user has joined or left.
  const isMember = ref(hasMemberRole())
  // The number of the latest request for each section, by which `fill` recognises an answer that
  // has been overtaken.
  const requestCounts = new Map<string, number>()
  const loads = useFreshness(getAllData)
  let loaded = false

  /** Fills a section with an answer, unless the section has been asked for again since. */
  async function fill<Body extends Coded>(
    section: string,
    ask: () => Promise<Answer<Body>>,
    take: (reply: Body) => Partial<Sections>,
  ) {
    const count = (requestCounts.get(section) ?? 0) + 1
    requestCounts.set(section, count)
    // The loading text appears at the first load and after a failure. A section whose last load
    // succeeded keeps its state, so a reload in the background doesn't make it flicker.
    if (!states[section] || states[section].retry) states[section] = { text: LOADING, awaited: true }
    const answer = await ask()
    // If a section is asked for twice, the count is 2 when the first answer arrives with its 1.
    // That answer is dropped even if the second is still on its way, so old items can't replace
    // newer ones.
    if (requestCounts.get(section) !== count) return
    if (answer.ok && !isRefusal(answer.body)) {
      Object.assign(sections, take(answer.body))
      // Set even when items have come, because the text matters only for a section without any.
      // The new state has no `retry`, which ends an earlier failure.
      states[section] = { text: NO_DATAS }
    } else {
      // A known denial has its own text. Otherwise a refusal gives the service's reason, and a
      // request that failed gives the general text.
      const text = denialOf(codeOf(answer)) ?? (answer.ok ? reasonOf(answer) : failureText())
      // Loading again would not help a user whose sign-in has ended, so the tap leads to the
      // sign-in. In the other cases it reloads all sections, not just this one.
      const retry = text === SIGN_IN_AGAIN ? () => openSignIn(win) : getAllData
      // `retry` also marks the section as failed: the remark, the recovery and the next `fill`
      // look for it. The items stay, except after `NO_RIGHT`, when `take` gets an empty reply to
      // produce empty values. Each `take` must therefore cope with a reply that lacks its fields.
      states[section] = { text, awaited: true, retry }
      // The items are those of a branch that the user has left.
      if (text === NO_RIGHT) Object.assign(sections, take({} as Body))
    }
  }

  // For a member's section, others are told what they lack, whatever its request brought. Because
  // that text has no `retry`, they aren't bothered with failures of sections that they can't see.
  function stateOf(section: string): SectionState {
    if (OPEN_TO_ALL.includes(section) || isMember.value) return states[section] ?? { text: LOADING }
    return { text: getUserEntity() ? '仅党员可查看' : SIGN_IN_FIRST }
  }

  function getNoticeNotReadNumber() {
    const userId = getPartyMemberInfo()?.MemberGloabId
    return fill(
      'notices',
      () => commonAjaxGet(UNREAD_COUNT, { userId }),
      ({ Data = 0 }) => ({ noticeNotReadNumber: Data }),
    )
  }

  const shykGetData = () =>
    fill(
      'meetings',
      () =>
        getWrapped(SHYK_LIST_WAP, { Token, PageIndex: 1, pageSize: 2, MeetingType: '0', MeetingStatus: 0 }),
      (reply) => ({ shykList: rowsOf(reply) }),
    )

  const dwgkGetData = () =>
    fill(
      'openness',
      () => newest.openness(2),
      (reply) => ({ dwgkList: rowsOf(reply) }),
    )

  const wjxxGetData = () =>
    fill(
      'documents',
      () => newest.documents(2),
      (reply) => ({ wjxxList: rowsOf(reply) }),
    )

  const dyjfGetData = () =>
    fill(
      'points',
      () => getWrapped(GET_SCORE_MONTH_API, { Token, ApplyTime: '', ScoreType: 0 }),
      ({ EntityT }) => ({ dyjfItem: EntityT }),
    )

  // The votes and the service's time come from the same reply and are stored together, so an end
  // time can be compared with the clock that belongs to it.
  const wstpxGetData = () =>
    fill('votes', newest.vote, (reply) => ({
      wstpxList: rowsOf(reply),
      wstpxSysT: Number(reply.SystemTime),
    }))

  const zzhdGetData = () => fill('activities', newest.activity, (reply) => ({ zzhdList: rowsOf(reply) }))

  // The code also names the field: `arzs` fills `arzsData`. A further code needs a field in
  // `Sections` that follows this pattern.
  function getKIVONewsList(code: 'arzs' | 'zxzt') {
    return fill(
      code,
      () => getSiteNews(code, 1),
      ({ Data }) => ({ [`${code}Data`]: Data?.[0] }),
    )
  }

  // Loads again only if the renewed role differs from the one that the items were loaded with.
  // `getAllData` then takes over the new role and plans another renewal, which finds no difference
  // and ends there unless the role has changed once more.
  async function renewMembership() {
    await win.whileOpen(renewMember())
    if (isMember.value !== hasMemberRole()) await getAllData()
  }

  async function getAllData(): Promise<void> {
    loads()
    // Whoever has left their branch no longer reads its home.
    if (isMember.value !== hasMemberRole()) Object.assign(sections, EMPTY)
    // Has to follow the comparison above, which needs the old role.
    isMember.value = hasMemberRole()
    // The renewal isn't awaited. The sections load with the stored role at once, and a changed
    // role leads to a second load.
    win.afterPaint(renewMembership)
    // `fill` records a failed answer as a state and doesn't throw, so one failed section doesn't
    // cut short the wait for the others.
    await Promise.all([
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
    // The user could take the old items for current ones.
    const failed = WITH_ITEMS.map(stateOf).find(({ retry }) => retry)
    // At the first load there are no old items to mistake, and the sections show their failures
    // themselves. Later, one remark with the first failure's text is enough.
    if (loaded && failed) win.remark(failed.text)
    loaded = true
  }

  // This looks at the raw states, not through `stateOf`, so a failure in any section counts, even
  // one that the user is not shown. An empty text means that nothing has failed.
  useRecovery(() => Object.values(states).find(({ retry }) => retry)?.text ?? '', getAllData)

  return { sections, isMember, stateOf, getAllData, getNoticeNotReadNumber }
}
