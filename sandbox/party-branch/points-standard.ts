/*
 * Maintains the standard, the items against which members are scored, and shows it by category
 * with totals. Administrators add, edit and delete items by way of changeable, which refuses while
 * anyone has a self-assessment for the present month. The cancel route empties that month's
 * evaluations and so lifts the block. Writes alter the array that standardOf returns, so it must
 * be passed along as it is and not copied.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import type { MemberPerson } from '../seed/people'
import { branchMonths, monthsAgo, packageOf, standardOf } from '../seed/points'

const POST = '/moru/v1/post/new/integral'

/**
 * The default also applies when undefined is passed for the type, which total relies on below.
 */
const category = (call: Call, me: MemberPerson, type = call.number('IntegralType')) =>
  standardOf(call.world, me).filter(({ IntegralType }) => IntegralType === type)

const presentMonths = (call: Call, me: MemberPerson) => branchMonths(call.world, me, monthsAgo(call.world, 0))
const inUse = (call: Call, me: MemberPerson) => presentMonths(call, me).some(({ self }) => self)

function changeable(call: Call) {
  const me = signedInAdministrator(call)
  // Changing items now would leave existing self-assessments scored against a different standard.
  if (inUse(call, me)) throw new Refusal('本月已有党员自评，请先清除本月积分')
  return standardOf(call.world, me)
}

function chosen(call: Call) {
  const items = changeable(call)
  const item = found(
    items.find(({ Guid }) => Guid === call.text('Guid')),
    '考核项目不存在',
  )
  // The list is returned with the item because deleting needs both.
  return { items, item }
}

function sent(call: Call) {
  call.need('Integraldesc', 'Integralno', 'IntegralType')
  const [Integralno, IntegralType] = [call.number('Integralno'), call.number('IntegralType')]
  return { Integraldesc: call.text('Integraldesc'), Integralno, IntegralType }
}

export const routes: Routes = {
  '/moru/v1/get/new/integral/template/list': (call) => {
    const me = signedInMember(call)
    const Templatelist = call.page(category(call, me))
    // The test is on the page, so asking beyond the last page is refused in the same way as an
    // empty category.
    if (!Templatelist.length) throw new Refusal('没有考核项目', 1004)
    // Called without a type, it sums the category named in the call; with 0, 1 or 2 it sums that
    // category. Two items worth 5 and 10 give 15.
    const total = (type?: number) => category(call, me, type).reduce((sum, item) => sum + item.Integralno, 0)
    return one({
      IsApply: flag(inUse(call, me)),
      ScoreCount: total(),
      AllScoreCount: total(0) + total(1) + total(2),
      BasicScoreCount: total(0),
      DutyScoreCount: total(1),
      PlusScoreCount: total(2),
      Templatelist,
    })
  },
  [`${POST}/privatepackage/list`]: (call) => {
    const me = signedInMember(call)
    const Templatelist = category(call, me)
    return { ...one({ PackageGuid: packageOf(me), Templatelist }), TotalCount: Templatelist.length }
  },
  [`${POST}/template/add`]: (call) => {
    // changeable is evaluated before sent, so a month in use is refused before the fields are
    // looked at.
    changeable(call).push({ Guid: randomUUID(), AddTime: call.world.now(), ...sent(call) })
    return done
  },
  [`${POST}/template/edite`]: (call) => {
    Object.assign(chosen(call).item, sent(call))
    return done
  },
  [`${POST}/private/template/delete`]: (call) => {
    const { items, item } = chosen(call)
    takeOut(items, item)
    return done
  },
  [`${POST}/cancel`]: (call) => {
    for (const month of presentMonths(call, signedInAdministrator(call))) {
      // The months themselves remain, with their guids; only the stages are emptied.
      month.self = month.first = month.final = undefined
      month.mutual.clear()
    }
    return done
  },
}
