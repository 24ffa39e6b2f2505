import { reactive } from 'vue'
import { useUnpublished } from '@/components/unsaved'
import { lineCheck } from '@/core/checks'
import { toMonthValue } from '@/core/months'
import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { postPlan } from './events'
import { PUBLISHING, pickPlanMonth, publishedText } from './forms'
import type { ZtdrPlan } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'

/** Publishes a branch's plan for a month, or changes the `edited` one. */
export function usePlanForm(edited?: ZtdrPlan) {
  const win = useWindow()
  const { postJson, Token, ZTDR_PLAN_PUBLISH, ZTDR_PLAN_UPDATE } = useThemeDayService()

  const plan = reactive({
    ThemeTitle: edited?.ThemeTitle ?? '',
    PlanTime: toMonthValue(edited?.PlanTime ?? ''),
    PlanDesc: edited?.PlanDesc ?? '',
    ConverImg: '',
    ActivePlace: edited?.ActivePlace ?? '',
    HostUserName: edited?.HostUserName ?? '',
    FileEntityList: [],
  })
  useUnpublished(() => plan)

  async function chooseMonth() {
    plan.PlanTime = (await pickPlanMonth(win, plan.PlanTime)) ?? plan.PlanTime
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
    send: () =>
      postJson(edited ? ZTDR_PLAN_UPDATE : ZTDR_PLAN_PUBLISH, { Token, ...plan, Guid: edited?.Guid }),
    done() {
      win.fire('party/ztdr/my_branch_plan_list', 'refreshData')
      if (edited) win.fire('party/ztdr/plan_detail', 'refreshData')
      win.toast(publishedText(!!edited))
      win.leave()
    },
  })
  win.on(postPlan, () => run())

  return { plan, chooseMonth }
}
