/*
 * Lets a branch's members read its theme day plans and its administrators add, edit or delete
 * them. Plans and days sit in the same store, and a day points to its plan object, so a plan's
 * progress is worked out from that link and not stored. The link also locks the plan: once a day
 * hangs on it, edits and deletion are refused.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, paged } from '../frame/replies'
import { ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { useThemeDays, type Plan } from '../seed/theme-days'
import { isArchived } from './theme-day-record'

const dayUnder = (call: Call, plan: Plan) => useThemeDays(call.world).days.find((day) => day.plan === plan)

/**
 * The stored month '2024-05' is shown as '2024年05月'. PlanStats is 1 without a day, 2 with a day
 * that has no summary yet, and 3 once the summary is there.
 */
function planRecord(call: Call, plan: Plan) {
  const day = dayUnder(call, plan)
  return {
    Guid: plan.guid,
    ThemeTitle: plan.title,
    PlanTime: `${plan.month.replace('-', '年')}月`,
    PlanDesc: plan.text,
    ActivePlace: plan.place,
    HostUserName: plan.host,
    PlanStats: !day ? 1 : day.summary ? 3 : 2,
    IsArchive: flag(!!day && isArchived(call, day)),
    OrganizName: plan.branch.OrganizName,
  }
}

function ownPlan(call: Call) {
  const plan = found(
    useThemeDays(call.world).plans.find(({ guid }) => guid === call.text('Guid')),
    '该计划已不存在',
  )
  ownBranch(signedInMember(call), plan.branch.OrganizID)
  return plan
}

function changeablePlan(call: Call) {
  signedInAdministrator(call)
  const plan = ownPlan(call)
  // Days hold the plan object itself, so changing it now would also change what an announced day
  // refers to.
  if (dayUnder(call, plan)) throw new Refusal('该计划下已有通知')
  return plan
}

function entered(call: Call) {
  call.need('ThemeTitle', 'PlanTime', 'PlanDesc')
  return {
    title: call.text('ThemeTitle'),
    month: call.text('PlanTime'),
    place: call.text('ActivePlace'),
    host: call.text('HostUserName'),
    text: call.text('PlanDesc'),
  }
}

export const routes: Routes = {
  '/moru/v1/get/themeparty/plan/list': (call) => {
    const me = signedInMember(call)
    // Months sort as plain strings, which gives newest first as long as they are written year
    // first with two-digit months.
    const rows = useThemeDays(call.world)
      .plans.filter(({ branch, month }) => branch === me.member.branch && month.startsWith(call.text('Year')))
      .sort((one, other) => other.month.localeCompare(one.month))
      .map((plan) => planRecord(call, plan))
    return paged(call, rows)
  },
  '/moru/v1/get/themeparty/plan/detail': (call) => one(planRecord(call, ownPlan(call))),
  '/moru/v1/get/themeparty/plan/add': (call) => {
    const { branch } = signedInAdministrator(call).member
    useThemeDays(call.world).plans.unshift({ guid: randomUUID(), branch, ...entered(call) })
    return done
  },
  '/moru/v1/get/themeparty/plan/edite': (call) => {
    // The rights and the lock are checked before the fields are read. The guid and branch are not
    // among the entered fields, so they survive.
    Object.assign(changeablePlan(call), entered(call))
    return done
  },
  '/moru/v1/get/themeparty/plan/list/del': (call) => {
    const { plans } = useThemeDays(call.world)
    takeOut(plans, changeablePlan(call))
    return done
  },
}
