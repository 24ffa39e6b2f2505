/*
 * Runs the evaluation form of every stage around one reactive record. Opening it loads the stage's
 * detail into the record, except for a new self evaluation, which starts blank or from a restored
 * draft. The windows for standards and votes send their results back as events, which change the
 * record. On `postApplyData` the record is checked, compared with what the service holds now, and
 * sent; then the form tells the other pages and closes.
 */
import { computed, reactive, watch } from 'vue'
import { passes, useAction } from '@/components/action'
import { requiredItemOf, useDetail } from '@/components/detail'
import { pickMonth } from '@/components/month'
import { unlessRefused } from '@/components/failure'
import { lookAgain } from '@/components/freshness'
import { useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { getCurYearMonth, toMonthValue } from '@/core/months'
import { tellPartyHome } from '@/core/partyHome'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { FIRST_MONTH } from './constants'
import { usePointsEndpoints } from './endpoints'
import {
  NO_MONTH,
  autoFillReason,
  checksOf,
  differs,
  formateData,
  newEvaluation,
  recordsOf,
  resetPostData,
  takeCategory,
  veto,
} from './evaluation'
import {
  OWN_MONTHS,
  STANDARDS,
  hideEditState,
  postApplyData,
  saveResult,
  saveResultVote,
  showYear,
} from './events'
import { parseList } from './itemScores'
import type { EvaluationExtras, PointsEvaluation } from './records'
import { SELF, VETOED, detailApi, isChange, isDirect, isVetoed, saveApi, stageOf } from './stages'

const SAVING = '正在提交,请稍等'

/** The form of all four stages: what it loads, and what its rows open. */
export function useEvaluationForm(extras: EvaluationExtras) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { doGet } = useRequests()
  const endpoints = usePointsEndpoints()
  const me = getPartyMemberInfo()
  const branch = me?.OrganizName ?? ''

  const stage = stageOf(extras.ScoreType)
  const editable = extras.EditState === 1
  const isSelfApplyAdd = stage === SELF && !isChange(extras)
  // For other forms this is `false`, which spreads to nothing, so the member from `extras` stays.
  const own = isSelfApplyAdd && { UserName: me?.TrueName, UserGuid: extras.UserGuid || me?.PartyMemberGUID }
  const record = reactive(newEvaluation({ ...extras, ...own }))

  const asSaved = useUnsaved(() => editable && record)
  /** The months that the member has evaluated. */
  const evaluated = parseList(extras.ApplyDateList).map((text) => toMonthValue(String(text)))
  // What was written for one month must not be sent for another.
  const whole = computed({
    get: () => record,
    // A draft for a month evaluated meanwhile is dropped whole. Otherwise it is copied into the
    // existing record, because the watchers and `useSending` hold that object.
    set: (kept) => void (evaluated.includes(kept.ApplyTime) || Object.assign(record, kept)),
  })
  useRestored(isSelfApplyAdd ? 'self_evaluation' : undefined, { whole })

  // Used for loading and again before saving, so that both replies can be compared.
  const ask = () =>
    doGet(endpoints[detailApi(extras)], { Token, Guid: extras.CommGuid, ApplyTime: record.ApplyTime })

  const { item: loaded, state } = useDetail<Partial<PointsEvaluation>>(async () => {
    // An empty object rather than nothing, because saving requires `loaded` to be set.
    if (isSelfApplyAdd) return { item: {} }
    const reply = await ask()
    if (isChange(extras)) return requiredItemOf(reply)
    // Before a direct evaluation there is nothing to show, and a service may say so by refusing.
    const answer = isDirect(extras) ? reply : unlessRefused(reply)
    return answer.ok ? { item: entityOf(answer.body) ?? {} } : answer
  })
  watch(loaded, (item) => {
    // Resetting from the empty item would wipe the restored draft and set the base score to -1.
    if (!item || isSelfApplyAdd) return
    resetPostData(record, item)
    // Readers see what the stage has written, and no proposal.
    if (editable && stage.opinion && !record[stage.opinion.field]) autoFillReason(record, branch)
    // Called after the proposal is filled in, so that the record it marks already contains that
    // text.
    asSaved()
  })
  /** The stage hasn't scored yet: what was loaded is the stage before it, from which its own evaluation would start. */
  const awaited = computed(() => !editable && !isChange(extras) && !isVetoed(record))

  async function showDateDialogN() {
    clearFocus()
    if (!isSelfApplyAdd) return win.toast('自评时间不可以修改')
    const month = await pickMonth(win, record.ApplyTime, { from: FIRST_MONTH })
    if (!month) return
    // Each check pairs a condition that stops with its message; a month already evaluated leaves
    // the former one in place.
    if (passes(win, [[evaluated.includes(month), '你已完成当前月份积分自评']])) record.ApplyTime = month
  }

  // Opens the items of one category and passes along just that category's records. The choice
  // comes back through `saveResult`, where `takeCategory` replaces those records and recomputes
  // the total.
  function toScoreStandardListPage(IntegralType: number) {
    const { UserGuid, ApplyTime } = record
    if (
      !passes(win, [
        [!ApplyTime, NO_MONTH],
        [isVetoed(record), VETOED],
      ])
    )
      return
    const { EditState, LastEvaluate, IsOldPartyMembers, CommGuid: Guid } = extras
    win.open('party/party_v2/score/pannel/pannel_standard', {
      ScoreType: stage.code,
      UserGuid,
      ApplyTime,
      IntegralType,
      EditState,
      LastEvaluate,
      isApply: stage === SELF,
      Guid,
      IsOldPartyMembers,
      RecordList: JSON.stringify(recordsOf(record.RecordList, IntegralType)),
    })
  }
  win.on(saveResult, (result) => takeCategory(record, result, branch))

  function toVotePage() {
    const { UserGuid, ApplyTime } = record
    if (isVetoed(record)) win.toast(VETOED)
    else win.open('party/party_v2/score/pannel/pannel_vote', { UserGuid, ApplyTime })
  }
  // A confirmed vote sets all scores to 0 and writes the veto's opinion.
  win.on(saveResultVote, ({ PackageGuid }) => veto(record, PackageGuid, branch))

  /**
   * What has been changed since it was loaded is only replaced if the user agrees: the evaluation itself or, for a new
   * one, that of the stage on which it rests.
   */
  async function mayReplace() {
    if (isSelfApplyAdd) return true
    const isNew = !isChange(extras)
    const answer = await ask()
    // A refused or empty answer leaves nothing to compare, and saving goes on. For a new
    // evaluation the reply belongs to the stage before, so this stage's opinion is left out of the
    // comparison.
    const now = answer.ok && entityOf(answer.body)
    // It may also have been saved from here, and only the answer got lost.
    if (!now || [loaded.value!, record].some((known) => !differs(now, known, isNew ? {} : stage))) return true
    // The waiting message is taken away for the question and comes back only if the user agrees.
    win.doneWaiting()
    const agrees = await win.confirm(
      isNew
        ? `${stage.startsFrom?.name}已有新的修改，确定仍要提交吗？`
        : '该评定已有新的修改，确定要替换吗？',
    )
    if (agrees) win.wait(SAVING)
    else lookAgain()
    return agrees
  }

  const { save, remove } = useSending(record, extras, mayReplace)
  win.on(postApplyData, () => loaded.value && save())
  // Deleting is offered only for the user's own stored self evaluation; a new one has loaded an
  // empty item without a `UserGuid`.
  const showDelete = computed(
    () => editable && stage === SELF && !!me && loaded.value?.UserGuid === me.PartyMemberGUID,
  )

  return {
    stage,
    editable,
    isSelfApplyAdd,
    record,
    loaded,
    state,
    awaited,
    showDelete,
    showDateDialogN,
    toScoreStandardListPage,
    toVotePage,
    remove,
  }
}

/**
 * Builds the two actions that end the form. `mayReplace` is passed in because it needs the loaded
 * item, which this function doesn't know.
 */
function useSending(record: PointsEvaluation, extras: EvaluationExtras, mayReplace: () => Promise<unknown>) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped, postJson } = useRequests()
  const endpoints = usePointsEndpoints()
  const stage = stageOf(extras.ScoreType)

  const save = useAction({
    checks: () => checksOf(record),
    waiting: SAVING,
    lookIn: stage === SELF ? '我的自评' : `${stage.name}列表`,
    sendsEntries: true,
    async prepare() {
      // Returning no function means that there is nothing to send.
      if (!(await mayReplace())) return
      // Before the answer: if it is lost, the user looks there.
      if (stage === SELF) win.fire(OWN_MONTHS, showYear, { mYear: record.ApplyTime.slice(0, 4) })
      // The copy is made when this function is called, so it holds the record as it is then, with
      // its texts encoded for storage.
      return () => postJson(endpoints[saveApi(extras)], formateData(record, getUserEntity()?.Token ?? ''))
    },
    done() {
      win.toast('保存成功!')
      tellPartyHome(win)
      // Only a self evaluation of the current month concerns the standards window; one for an
      // earlier month leaves it as it is.
      if (stage === SELF && record.ApplyTime === toMonthValue(getCurYearMonth()))
        win.fire(STANDARDS, hideEditState)
      win.leave()
    },
  })

  const remove = useAction({
    // An evaluation that was never stored has no `CommGuid`, so the request is stopped here.
    checks: () => [[!extras.CommGuid, '无法删除数据']],
    waiting: '删除中...',
    send: () =>
      getWrapped(endpoints.DEL_SCORE_EVALUATE_RECORD_API, {
        Token,
        Guid: extras.CommGuid,
        ApplyTime: record.ApplyTime,
      }),
    done() {
      win.toast('删除成功')
      tellPartyHome(win)
      win.leave()
    },
  })

  return { save: save.run, remove: remove.run }
}
