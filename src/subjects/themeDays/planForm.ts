/*
 * Keeps the entries of a plan form and sends them, as a new plan or as a change to an existing
 * one. One reactive object serves as form, as request body and as what is restored, so its field
 * names are those of the service. Publishing runs the checks, catches up with the stored plan,
 * sends, and tells the list of plans which year to show.
 */
import { reactive } from 'vue'
import { itemOf } from '@/components/detail'
import { useRestored } from '@/components/restored'
import { lineCheck } from '@/core/checks'
import { toMonthValue } from '@/core/months'
import { succeeded } from '@/core/replies'
import { plainText } from '@/core/texts'
import { mayHaveArrived } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { PUBLISHING } from '@/subjects/meetings/requests'
import { chooseData, postPlan } from './events'
import { pickPlanMonth, publishedText, useFilledForm } from './forms'
import type { ZtdrPlan } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'
import { PLAN_LIST } from './windows'

/** Publishes a branch's plan for a month, or changes the one with this `Guid`. */
export function usePlanForm(Guid?: string) {
  const win = useWindow()
  const { getWrapped, postJson, Token, ...api } = useThemeDayService()

  const plan = reactive({
    ThemeTitle: '',
    PlanTime: '',
    PlanDesc: '',
    ConverImg: '',
    ActivePlace: '',
    HostUserName: '',
    FileEntityList: [],
  })

  async function chooseMonth() {
    // Closing the picker without a choice keeps the month.
    plan.PlanTime = (await pickPlanMonth(win, plan.PlanTime)) ?? plan.PlanTime
  }

  // Reads the plan when called, thus after catching up. The list is told even when no answer came
  // but the request may have arrived. A `PlanTime` of "2025-03" turns it to "2025". The answer is
  // returned in either case, so that the action can judge it.
  async function send() {
    const answer = await postJson(Guid ? api.ZTDR_PLAN_UPDATE : api.ZTDR_PLAN_PUBLISH, {
      Token,
      ...plan,
      Guid,
    })
    // The list turns to the year in which the plan stands, or may stand.
    if (answer.ok ? succeeded(answer.body) : mayHaveArrived(answer))
      win.fire(PLAN_LIST, chooseData, { year: plan.PlanTime.slice(0, 4) })
    return answer
  }

  const { run } = useThemeDayAction({
    checks: () => [
      lineCheck('活动主题', plan.ThemeTitle.trim()),
      [!plan.PlanTime, '计划时间不能为空'],
      lineCheck('活动地点', plan.ActivePlace),
      [!plainText(plan.PlanDesc), '活动内容不能为空'],
    ],
    waiting: PUBLISHING,
    lookIn: '活动计划',
    sendsEntries: true,
    // Returns `send` itself without calling it; the action does that.
    async prepare() {
      await catchUp()
      return send
    },
    done() {
      win.toast(publishedText(!!Guid))
      win.leave()
    },
  })

  const { stands, state, catchUp } = useFilledForm<ZtdrPlan>({
    entered: () => plan,
    load: Guid ? async () => itemOf(await getWrapped(api.ZTDR_PLAN_DETAIL, { Token, Guid })) : undefined,
    form: plan,
    // The defaults replace missing fields, so inputs get strings. The month is converted because
    // the service returns it in another format than it accepts.
    taken: ({ ThemeTitle = '', PlanTime = '', PlanDesc = '', ActivePlace = '', HostUserName = '' }) => ({
      ThemeTitle,
      PlanTime: toMonthValue(PlanTime),
      PlanDesc,
      ActivePlace,
      HostUserName,
    }),
    event: postPlan,
    publish: run,
  })

  useRestored(Guid ? undefined : 'theme_day_plan', plan)

  return { stands, state, plan, chooseMonth }
}
