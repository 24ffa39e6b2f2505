/*
 * Sets up the blocks of the two older homes, each with its own loader and its own rule for who may
 * see it. A loader returns rows, an empty list when there is nothing, or undefined when the answer
 * can't be used, and `useBlock` decides from that what the block shows. Both homes start from the
 * common blocks, add their own and pass the set to `useRefresh`, which reloads them together.
 * Roles are looked at once, while the blocks are set up, so a block that was denied then stays
 * denied until the home is set up again.
 */
import { deniedText } from '@/components/denial'
import { useQuietRows } from '@/components/quietRows'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import { getPartyMemberInfo } from '@/core/records'
import { entityOf, isRefusal, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { hasMemberRole, isPartyer, isVqParty } from '@/core/roles'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { _IDENTIFER_TPGJ, _TPGJ_CLASS_ID } from '@/subjects/branchNews/constants'
import { useBranchNewsEndpoints } from '@/subjects/branchNews/endpoints'
import { usePublicNews } from '@/subjects/branchNews/publicNews'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { useTwoStudies } from '@/subjects/education/twoStudies'
import { OPTYPE_METTINGS } from '@/subjects/meetings/constants'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { useNoticeEndpoints } from '@/subjects/notices/endpoints'
import { useOlderMeetingEndpoints } from '@/subjects/olderMeetings/endpoints'
import { usePointsEndpoints } from '@/subjects/points/endpoints'
import { videosOf } from '@/subjects/videos/classroom'
import { useVideoEndpoints } from '@/subjects/videos/endpoints'
import { useWishEndpoints } from '@/subjects/wishes/endpoints'
import { monthEndText, owedText } from './duesReminder'
import { type RowsAnswer, useNewest } from './newest'

// The two older versions of the party home: a block for each feature, with its newest item.

export const SCHOOL_COLUMNS = '322,325'
const FIRST = { PageIndex: 1, PageSize: 1 }

export type Block<Row> = ReturnType<typeof useQuietRows<Row>>

/**
 * Takes a request that has already started and cuts its rows to one. The result keeps two cases
 * apart: an empty list means that the service has nothing, undefined that it failed or refused.
 * `useBlock` depends on this difference.
 */
async function first<Row>(question: RowsAnswer<Row>) {
  const answer = await question
  return answer.ok && !isRefusal(answer.body) ? rowsOf(answer.body).slice(0, 1) : undefined
}

/** A block is emptied when there is nothing any more, unless it `keeps` its item. After a failure it stays. */
function useBlock<Row>(allowed: unknown, load: () => Promise<Row[] | undefined>, { keeps = false } = {}) {
  // A denied block has the same fields as a loading one, with a `refresh` that does nothing, so
  // that `useRefresh` can call all blocks alike without asking who may see them.
  const block: Block<Row> = allowed
    ? useQuietRows(fill)
    : { rows: [], state: deniedText(), async refresh() {} }
  // `block` is read only after the `await`, when it has certainly been assigned. Reading it
  // earlier would throw if `useQuietRows` called `fill` at once.
  async function fill() {
    const rows = await load()
    // Undefined passes through unchanged, since only an empty list means that the item is gone.
    // With `keeps`, that empty list is replaced by the rows already shown.
    return keeps && rows?.length === 0 ? block.rows : rows
  }
  return block
}

/**
 * Refreshes all blocks, after a pull and after a deletion. A slow service delays the end of a pull by a second at
 * most.
 */
function useRefresh(blocks: Record<string, { refresh: () => Promise<void> }>) {
  const win = useWindow()
  // The race ends only the waiting: refreshes that take longer than 1000 ms go on and fill their
  // blocks later.
  const pulldownRefresh = () =>
    Promise.race([Promise.all(Object.values(blocks).map((block) => block.refresh())), win.sleep(1000)])
  win.on('refreshDataList', pulldownRefresh)
  return pulldownRefresh
}

function useCommonBlocks() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { customNoticeList } = useNoticeEndpoints()
  const { PARTY_SHYKMEETING } = useOlderMeetingEndpoints()
  const getPublic = usePublicNews()
  const newest = useNewest()

  // Members read the meetings of their branch, others a public list. Both give rows of one type,
  // so the block needs no distinction.
  const obtainMeeting = (): RowsAnswer<BranchNewsItem> =>
    hasMemberRole()
      ? postJson(PARTY_SHYKMEETING, {
          format: 'json',
          token: Token,
          Optype: OPTYPE_METTINGS,
          PageIndex: 1,
          pageSize: 1,
          KeyWord: '',
        })
      : getPublic('jw_rutz_shyk_001', 1, 1)

  // Meetings, openness and documents are open to everybody because their requests fall back to
  // public lists. Notices and activities have no such fallback and need a role or a token.
  return {
    notices: useBlock(isPartyer(), () => first(postJson(customNoticeList, { Token, IsRead: '', ...FIRST }))),
    meetings: useBlock(true, () => first(obtainMeeting())),
    openness: useBlock(true, () => first(newest.openness(1)), { keeps: true }),
    documents: useBlock(true, () => first(newest.documents(1))),
    activities: useBlock(Token, () => first(newest.activity())),
  }
}

/**
 * Shows at most one line: what the member owes or, if the home asks for it, a reminder at the end
 * of the month.
 */
function useDues(remindsAtMonthEnd: boolean) {
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { MEMBER_INFO_API } = useMemberEndpoints()
  return useBlock(isPartyer(), async () => {
    const answer = await postJson(MEMBER_INFO_API, { Token })
    // After a failure, or without an entity, `owedText` gets an empty record, so the code below
    // still runs.
    const owed = owedText((answer.ok && entityOf(answer.body)) || {})
    // A debt goes before the reminder. The reminder is made from the stored member record, so it
    // can appear even when the request has failed.
    const text = owed || (remindsAtMonthEnd && monthEndText(getPartyMemberInfo() ?? {}))
    // Without a text, a failure must not look like "nothing owed": undefined leaves the block as
    // it was, whereas the empty list below clears it.
    if (!text && !answer.ok) return
    return text ? [{ text, payable: !!owed }] : []
  })
}

export function useFirstHome() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { doGet, getWrapped, postJson } = useRequests()
  const { SJ_NEWS_LISTS_URL } = useBranchNewsEndpoints()
  const { GET_WXY_LIST_API } = useWishEndpoints()
  const { wlkeVideoListUrl } = useVideoEndpoints()
  const obtainLxyz = useTwoStudies()
  const { tokens, PERMISSION_ORG_CODE } = settings()

  const obtainTPGJ = () =>
    postJson(SJ_NEWS_LISTS_URL, {
      Token,
      OrganizCode: PERMISSION_ORG_CODE,
      IsLogin: 1,
      TypeID: 1,
      ClassID: _TPGJ_CLASS_ID,
      Identifer: _IDENTIFER_TPGJ,
      IsPublic: -1,
      ...FIRST,
    })
  // Built once at set-up, so every refresh asks with the `OrganizCode` that the member had then.
  const wishQuery = {
    Token: tokens.COMMON_TOKEN,
    DataType: 0,
    KeyWord: '',
    OrganizCode: getPartyMemberInfo()?.OrganizCode,
    ...FIRST,
  }

  const blocks = {
    ...useCommonBlocks(),
    poverty: useBlock(isVqParty(), () => first(obtainTPGJ()), { keeps: true }),
    wishes: useBlock(isPartyer(), () => first(getWrapped(GET_WXY_LIST_API, wishQuery))),
    twoStudies: useBlock(true, async () => {
      // This loader checks `ok` itself, because `obtainLxyz` gives a page with `rows` and not an
      // answer that `first` could read.
      const page = await obtainLxyz('lxyzzt', 1)
      return page.ok ? page.rows.slice(0, 1) : undefined
    }),
    videos: useBlock(
      true,
      async () => {
        const answer = await doGet(wlkeVideoListUrl, { Ids: SCHOOL_COLUMNS, PageSize: 1, PageIndex: 1 })
        return answer.ok ? videosOf(answer.body).slice(0, 1) : undefined
      },
      { keeps: true },
    ),
  }
  // The dues are added after `blocks` was passed on, so a pull doesn't reload them here. In the
  // second home they belong to `blocks` and are reloaded.
  return { ...blocks, dues: useDues(false), pulldownRefresh: useRefresh(blocks) }
}

export function useSecondHome() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { GET_SCORE_MONTH_API } = usePointsEndpoints()
  const newest = useNewest()

  const blocks = {
    ...useCommonBlocks(),
    dues: useDues(true),
    points: useBlock(isPartyer(), async () => {
      // Worked out at each load, so a home that stays open past the end of a month asks for the
      // new month at its next refresh.
      const ApplyTime = toMonthValue(getCurYearMonth())
      const answer = await getWrapped(GET_SCORE_MONTH_API, { Token, ApplyTime, ScoreType: 0 })
      const summary = answer.ok && entityOf(answer.body)
      // A month without a score yet comes with -1.
      return summary && Number(summary.ScoreCount) !== -1 ? [summary] : []
    }),
    votes: useBlock(Token, async () => {
      const answer = await newest.vote()
      if (!answer.ok) return
      // Whether a vote is running is judged by the service's clock, not the phone's. With a
      // `SystemTime` of 1500, an `EndTime` of 2000 is running and one of 1500 is over. Without a
      // `SystemTime` the comparison is with NaN, and no vote counts as running.
      return rowsOf(answer.body).map((vote) => ({
        ...vote,
        running: vote.EndTime > Number(answer.body.SystemTime),
      }))
    }),
  }
  return { ...blocks, pulldownRefresh: useRefresh(blocks) }
}
