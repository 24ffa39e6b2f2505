/*
 * Answers the training service's requests about classes, plans and attendance. Handlers take a
 * phone or plan id from the call, look up the fixed CLASSES and the world's plans, and wrap the
 * result with rows or backend. Saving, deleting and signing in change the array from usePlans in
 * place, and the later lists and totals read that same array.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { found, takeOut } from '../frame/rows'
import { minuteText } from '../frame/times'
import { usePeople } from '../seed/people'
import { CLASSES, usePlans, type Plan } from '../seed/training'

// This service knows its users by their phone number alone.

/** The value of a condition such as "userPhone|=|138…". */
const condition = (call: Call) => call.text('conditions.conditionAnd[0]').split('|=|')[1] ?? ''
const personOf = (call: Call, phone: string) => usePeople(call.world).find(({ mobile }) => mobile === phone)
/**
 * Finds classes by attendance, not by teaching; the teacher's classes are looked up separately.
 */
const classesOf = (phone: string) => CLASSES.filter(({ participants }) => participants.includes(phone))
/**
 * Plans are stored oldest first, so this reverses them. The copy keeps the stored order, on which
 * new ids depend.
 */
const plansOf = (call: Call, id: number) =>
  usePlans(call.world)
    .filter(({ classId }) => classId === id)
    .toReversed()
const rows = (Data: unknown[]) => (Data.length ? backend(Data) : { ...backend([]), StateInfo: '暂无数据' })

/**
 * Accepts either the running number or the PlanId, compared as text.
 */
function planOf(call: Call, field: string) {
  const id = call.text(field)
  return found(
    usePlans(call.world).find(({ Id, PlanId }) => String(Id) === id || PlanId === id),
    '培训计划不存在',
  )
}

/**
 * Takes out the phones of those signed in, so that they don't go out with each plan. The QR
 * address carries the PlanId, which is also what signInToTraining looks for.
 */
const planRow = (call: Call, { signed, ...plan }: Plan) => ({
  ...plan,
  qrData: `${call.base}/scan/?training=${plan.PlanId}`,
})

export function signInToTraining(call: Call, planId: string, phone: string) {
  const plan = found(
    usePlans(call.world).find(({ PlanId }) => PlanId === planId),
    '培训计划不存在',
  )
  if (!classesOf(phone).some(({ Id }) => Id === plan.classId)) throw new Refusal('您不是该班的学员', 403)
  // Keeps each phone in the list once, so its length is the number of people signed in.
  if (plan.signed.includes(phone)) throw new Refusal('您已签到', 400)
  plan.signed.push(phone)
}

function written(call: Call) {
  call.need('theme', 'startTime', 'endTime', 'address', 'period')
  const classId = call.number('classGradeId')
  // An unknown class has no teacher to match, so it is refused in the same way.
  if (CLASSES.find(({ Id }) => Id === classId)?.teacher !== call.text('teacherPhone'))
    throw new Refusal('您不是该班的班主任', 403)
  return {
    classId,
    Theme: call.text('theme'),
    StartTime: call.number('startTime'),
    EndTime: call.number('endTime'),
    Address: call.text('address'),
    Period: call.text('period'),
  }
}

export const routes: Routes = {
  '/api/training/member/info': (call) => {
    const UserPhone = condition(call)
    const IsAdmin = CLASSES.some(({ teacher }) => teacher === UserPhone) ? '1' : '0'
    const UserName = personOf(call, UserPhone)?.name
    return rows(classesOf(UserPhone).length ? [{ IsAdmin, UserName, UserPhone }] : [])
  },
  '/api/training/my/train/time': (call) => {
    const phone = call.text('userPhone')
    const hours = (id: number) =>
      plansOf(call, id).reduce((sum, plan) => sum + (plan.signed.includes(phone) ? +plan.Period || 0 : 0), 0)
    return rows(classesOf(phone).map(({ Id, type }) => ({ TrainType: type, TrainTotalTime: hours(Id) })))
  },
  '/api/training/my/train/list': (call) => {
    const phone = call.text('userPhone')
    // Without a sign-in the spread adds nothing. With one, the times shown are the plan's own,
    // since a sign-in stores no time.
    const own = classesOf(phone).flatMap(({ Id, Title, type }) =>
      plansOf(call, Id).map((plan) => ({
        ...planRow(call, plan),
        TrainType: type,
        ClassName: Title,
        ...(plan.signed.includes(phone) && {
          SignInTime: minuteText(plan.StartTime),
          SignOffTime: minuteText(plan.EndTime),
        }),
      })),
    )
    return rows(call.page(own))
  },
  '/api/training/class/lists': (call) => {
    const own = CLASSES.filter(({ teacher }) => teacher === call.text('userPhone'))
    return rows(call.page(own).map(({ Id, Title }) => ({ Id, Title })))
  },
  '/api/training/plan/list': (call) => {
    const plans = plansOf(call, Number(condition(call)))
    const page = call.page(plans, call.number('pageable.pageIndex', 1), call.number('pageable.pageSize', 10))
    return rows(page.map((plan) => planRow(call, plan)))
  },
  '/api/training/plan/detail': (call) => rows([planRow(call, planOf(call, 'id'))]),
  '/api/training/plan/save': (call) => {
    const plans = usePlans(call.world)
    // Continues from the last plan's number, so 5 follows the four seeded ones, and an empty list
    // starts at 1. A refusal in written comes before the push and leaves the list as it was.
    plans.push({ ...written(call), Id: (plans.at(-1)?.Id ?? 0) + 1, PlanId: randomUUID(), signed: [] })
    return backend()
  },
  '/api/training/plan/update': (call) => {
    // Both arguments are worked out before anything is assigned, so a refused form changes
    // nothing. Id, PlanId and the sign-ins stay, as written doesn't return them.
    Object.assign(planOf(call, 'id'), written(call))
    return backend()
  },
  '/api/training/plan/delete': (call) => {
    const plans = usePlans(call.world)
    takeOut(plans, planOf(call, 'ids'))
    return backend()
  },
  '/api/training/plan/sign/info': (call) => {
    const { signed, classId, StartTime } = planOf(call, 'trainingPlanId')
    // The class exists because written accepts only those in CLASSES.
    const missing = CLASSES.find(({ Id }) => Id === classId)!.participants.filter(
      (one) => !signed.includes(one),
    )
    // A signType other than 0 lists those signed in, 0 those missing. Only the list is paged; the
    // counts below cover everyone, such as 3 and 2 for a past seeded plan.
    const DataList = call.page(call.number('signType') ? signed : missing).map((phone) => ({
      UserName: personOf(call, phone)?.name,
      OrgName: personOf(call, phone)?.member?.branch.OrganizShortName,
      SignInTime: signed.includes(phone) ? minuteText(StartTime) : '',
    }))
    return backend({ DataList, SignInCount: signed.length, UnSignInCount: missing.length })
  },
}
