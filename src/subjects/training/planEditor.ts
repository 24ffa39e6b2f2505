/*
 * Drives the form that publishes, changes or deletes a training plan. With a plan identifier the
 * plan is loaded first, and its arrival fills the form; without one the form starts empty. On
 * submit the current user is looked up, and the fields then go out with that name and phone.
 * Publishing and deletion both end with a message and a closed window.
 */
import { watch } from 'vue'
import { useAction } from '@/components/action'
import { useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { useForm } from '@/components/form'
import { useRestored } from '@/components/restored'
import { getYMDHMDate } from '@/core/dates'
import { failureText } from '@/core/messages'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useWindow } from '@/runtime/window'
import { useTrainingEndpoints } from './endpoints'
import { getTheme } from './events'
import { useParticipant } from './participant'
import { millisecondsOf, planChecks } from './planRules'
import type { TrainPlanDetail } from './records'

/** What the form holds of a plan. */
const taken = (plan?: TrainPlanDetail) => ({
  theme: plan?.Theme ?? '',
  start: getYMDHMDate(plan?.StartTime),
  end: getYMDHMDate(plan?.EndTime),
  period: String(plan?.Period ?? ''),
  address: plan?.Address ?? '',
})

/** The form for a new or existing plan of a class. */
export function usePlanEditor(classGradeId?: number | string, trainingPlanId?: number | string) {
  const win = useWindow()
  const { doGet, doPost } = useRequests()
  const { currentUser } = useParticipant()
  const {
    GET_TRAIN_COURSE_DETAIL,
    GET_TRAIN_COURSE_PUBLISH,
    GET_TRAIN_COURSE_UPDATE,
    GET_TRAIN_COURSE_DELETE,
  } = useTrainingEndpoints()

  async function load() {
    // A new plan has nothing to load, so `plan` stays undefined, and that later selects publishing
    // over updating.
    if (trainingPlanId === undefined) return {}
    const answer = unlessRefused(await doGet(GET_TRAIN_COURSE_DETAIL, { id: trainingPlanId }))
    return answer.ok ? { item: rowsOf(answer.body)[0] } : answer
  }
  const { item: plan, state } = useDetail(load)

  // `entries` is declared further down, so this handler must not run before useForm has returned.
  win.on(getTheme, ({ theme = '' }) => (entries.theme = theme))

  function leaveWith(text: string) {
    win.toast(text)
    win.close()
  }

  const { entries, begin, submit } = useForm({
    fields: { theme: '', start: '', end: '', period: '', address: '' },
    checks: planChecks,
    waiting: '信息提交中...',
    lookIn: '培训计划列表',
    edited: { load, taken, together: ['start', 'end', 'period'] },
    async prepare({ theme, start, end, period, address }) {
      const teacher = await currentUser()
      if (!teacher.ok) return void win.toast(teacher.toast ?? failureText())
      // The request is built only after the user is known. A loaded plan selects the update
      // address and supplies its PlanId; otherwise both depend on `plan` being undefined.
      return () =>
        doPost(plan.value ? GET_TRAIN_COURSE_UPDATE : GET_TRAIN_COURSE_PUBLISH, {
          theme,
          startTime: millisecondsOf(start),
          endTime: millisecondsOf(end),
          address,
          classGradeId,
          teacherName: teacher.user?.UserName,
          teacherPhone: teacher.user?.UserPhone,
          period,
          id: plan.value?.PlanId,
        })
    },
    done: () => leaveWith('发布成功!'),
  })

  watch(plan, (loaded) => begin(taken(loaded)))
  // Only a new plan gets a storage key, one for each class, so a draft can't overwrite the values
  // loaded from an existing plan.
  useRestored(trainingPlanId === undefined ? `training_plan_${classGradeId}` : undefined, entries)

  const { run: remove } = useAction({
    confirm: ['是否确定删除?', '基沃先锋提示'],
    waiting: '',
    // Deletion takes PlanId from the loaded detail, not the `trainingPlanId` that opened the form.
    send: () => doPost(GET_TRAIN_COURSE_DELETE, { ids: plan.value?.PlanId }),
    done: () => leaveWith('删除成功!'),
  })

  return { plan, state, entries, submit, remove }
}
