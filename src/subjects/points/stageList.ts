/*
 * Builds the list in which a branch's members are evaluated in one stage of a month. `listedStage`
 * picks the stage, `stageColumns` lays out its table, and `useStageList` loads the rows and
 * handles taps. A tap first gets the member's current row, then either offers to lift a veto,
 * shows why the stage refuses, or opens the evaluation form.
 */
import type { Column } from '@/components/ScoreTable.vue'
import { passes, useAction } from '@/components/action'
import { useMonth } from '@/components/month'
import { usePagedList } from '@/components/pagedList'
import { toMonthValue } from '@/core/months'
import { tellPartyHome } from '@/core/partyHome'
import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { useServices } from '@/core/services'
import { inChina } from '@/runtime/chinaTime'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { TAG_SCORE_APPLY_TYPE_INFO } from './constants'
import { usePointsEndpoints } from './endpoints'
import { TABLE_STAGES, linkTitle, useMonthRows } from './lists'
import type { MemberMonthPoints as Row } from './records'
import { NOT_DUE, UNSCORED, isScore, scoreText } from './scores'
import { ELDERLY, FINAL, MUTUAL, SELF, type Stage, isElderly, isVetoed, openingOf, stageOf } from './stages'
import { openEvaluation } from './windows'

/** The stage to list: the given one, or else the one the user worked in last. Self-evaluations have their own list. */
export function listedStage(ScoreType?: number) {
  // `??` lets a given 0 count as a choice; it isn't replaced by the cached stage but ends as
  // `MUTUAL` below.
  const stage = stageOf(ScoreType ?? Number(cache.get(TAG_SCORE_APPLY_TYPE_INFO)))
  return stage === SELF ? MUTUAL : stage
}

/** What the list of the stage `listed` shows in the column of the stage `shown`. */
function cellText(listed: Stage, shown: Stage, row: Row) {
  // Other stages see the mean of the mutual scores; the mutual list itself shows what the user
  // gave.
  if (shown === MUTUAL && listed !== MUTUAL) return scoreText(row.AvgScore, NOT_DUE)
  // A final score closes the stages before it: with one, a missing `FirstScore` shows "--",
  // without one "待评". For an elderly member every missing score but the final one shows "--".
  const skipped = shown !== FINAL && (isElderly(row) || (shown !== SELF && isScore(row.FinalScore)))
  return scoreText(shown === MUTUAL ? row.MyAvgScore : row[shown.field], skipped ? NOT_DUE : UNSCORED)
}

/**
 * Columns stop at the listed stage's code, so scores of later stages stay out. Only the listed
 * stage's own column is marked as due, and in the final list also an elderly member's name.
 */
export const stageColumns = (listed: Stage): Column<Row>[] => [
  {
    title: '姓名',
    text: (row) => row.UserName,
    note: (row) => (isElderly(row) ? ELDERLY : ''),
    marked: (row) => listed === FINAL && isElderly(row) && FINAL.due(row),
  },
  ...TABLE_STAGES.filter(({ code }) => code <= listed.code).map((shown) => ({
    title: shown.name,
    text: (row: Row) => cellText(listed, shown, row),
    marked: (row: Row) => shown === listed && listed.due(row),
  })),
]

/** The branch's members in one stage of a month, and what a tap on one does. */
export function useStageList(stage: Stage) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { GET_SCORE_MEMBER_LIST_BY_TYPE_V2, CANCEL_SCORE_EVAL_FINAL_API } = usePointsEndpoints()
  const me = getPartyMemberInfo()?.PartyMemberGUID

  // `list` is declared further down, so `changed` must not run during this call.
  const month = useMonth({ from: String(inChina().year - 1), changed: () => list.restart() })
  linkTitle(month.choose, () => ({ ApplyTime: month.text }))

  // In the mutual stage users don't score themselves, and vetoed members are left out.
  const belongs = (row: Row) => (stage === MUTUAL ? row.UserGuid !== me && !isVetoed(row) : !!row.UserGuid)
  const load = useMonthRows(GET_SCORE_MEMBER_LIST_BY_TYPE_V2, 50)
  const list = usePagedList<Row>(async (index) => {
    const page = await load({ ApplyTime: month.value, ScoreType: stage.code }, index)
    if (!('rows' in page)) return page
    // `page.ends` was worked out before filtering. If 2 of 50 rows are dropped, the 48 left still
    // count as a full page.
    return { rows: page.rows.filter(belongs), ends: index > 1 && page.ends, full: !page.ends }
  })

  const liftVeto = useAction({
    confirm: ['该记录已一票否决，如需修改需先取消一票否决，是否继续进行修改操作？', '温馨提示'],
    waiting: '数据处理中...',
    send: ({ CommGuid, ApplyTime }: Row) =>
      getWrapped(CANCEL_SCORE_EVAL_FINAL_API, { Token, Guid: CommGuid, ApplyTime: toMonthValue(ApplyTime) }),
    // Lifting a veto only reloads the list; the form opens on a further tap.
    done() {
      win.toast('处理成功')
      tellPartyHome(win)
      void list.reload()
    },
  })

  async function open(tapped: Row) {
    // Others evaluate at the same time: what they have done since decides what can be done here.
    const row = await list.current(({ UserGuid }) => UserGuid === tapped.UserGuid)
    if (!row) return
    const administrator = isPartyAdmin()
    // Comes before the stage's refusals, so that an administrator is offered the lifting of a veto
    // first. Anyone else goes on to the refusals.
    if (stage === FINAL && administrator && isVetoed(row)) return liftVeto.run(row)
    if (!passes(win, stage.refusals(row))) return
    const { UserGuid, UserName } = row
    openEvaluation(win, {
      ...openingOf(stage, row, administrator),
      UserGuid,
      UserName,
      ApplyTime: month.value,
    })
  }

  return { list, open }
}
