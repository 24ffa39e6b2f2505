/*
 * Registers party dues and derives lists and statistics from them. Everything works on one list of
 * registrations per world, with amounts in fen and months as running numbers, so that adding,
 * sorting and subtracting stay plain arithmetic. A member's paidThrough month must be kept in step
 * with that list when it changes, because the unpaid list reads paidThrough and not the
 * registrations.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, many, one, pageOrNoMore } from '../frame/replies'
import { signedInBookkeeper, signedInCollector, signedInMember } from '../frame/rights'
import { takeOut } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import {
  MONTHLY_DUES,
  fenOf,
  isExtra,
  lastPaid,
  useRegistrations,
  yuan,
  type Registration,
} from '../seed/dues'
import { memberId, membersOf, type MemberPerson } from '../seed/people'
import { memberRecord } from './member-record'

const SUPPLEMENTARY = 4

/**
 * Takes the first two groups of digits as year and month: 2024-03 gives 2024 × 12 + 3 − 1 = 24290.
 * Text without two such groups gives NaN.
 */
function monthIn(text: unknown) {
  const [year, month] = String(text).match(/\d+/g) ?? []
  return Number(year) * 12 + Number(month) - 1
}
const yearOf = (month: number) => Math.floor(month / 12)
/**
 * Reverses monthIn: 24290 divided by 12 is 2024 with 2 left over, which prints as 2024年3月.
 */
const monthText = (month: number) => `${yearOf(month)}年${(month % 12) + 1}月`

/**
 * Leaving out the second argument signs the caller in as a member, so the short form doubles as
 * the access check.
 */
const colleagues = (call: Call, me = signedInMember(call)) =>
  membersOf(call.world, me.member.branch.OrganizID)

/**
 * Without a StartTime the month is NaN, which counts as false, so registrations of every month
 * pass. The filter makes a new array, and sorting it leaves the shared list in its own order. The
 * newest month comes first, and within a month the latest entry.
 */
function registered(call: Call, wanted: (one: Registration) => boolean) {
  const month = monthIn(call.text('StartTime'))
  return useRegistrations(call.world)
    .filter((one) => wanted(one) && (!month || one.month === month))
    .sort((one, other) => other.month - one.month || other.time - one.time)
}
/**
 * Compares the branch stored with the registration, not the payer's present one, so payments stay
 * with the branch that received them.
 */
const booked = (call: Call, me = signedInBookkeeper(call)) =>
  registered(call, ({ branch }) => branch === me.member.branch)
/**
 * PostTime is a plain year here, while the unpaid list reads a year and month from it.
 */
const bookedInYear = (call: Call) =>
  booked(call).filter(({ month }) => yearOf(month) === call.number('PostTime'))

const record = (one: Registration) => ({
  PaymentID: one.id,
  PartyMemberName: one.name,
  PostTime: one.time,
  PaymentAmount: yuan(one.fen),
  SelfRemark: one.remark,
  PaymentType: one.type,
  StartYearMonth: monthText(one.month),
  EndYearMonth: monthText(one.month),
  WageBase: one.wage,
  Proportion: one.proportion,
})

/**
 * Adds in whole fen and converts once at the end, which avoids rounding each amount.
 */
const sum = (rows: Registration[]) => yuan(rows.reduce((total, { fen }) => total + fen, 0))
/**
 * Counts people, not payments: someone who paid for three months counts once.
 */
const heads = (rows: Registration[]) => new Set(rows.map(({ person }) => person)).size
const totals = (rows: Registration[]) => ({
  NormalDues: sum(rows.filter(({ type }) => type !== SUPPLEMENTARY)),
  SupplementPayment: sum(rows.filter(({ type }) => type === SUPPLEMENTARY)),
  TotalAmount: sum(rows),
})

/** The branch's members, with those who have left since they paid. */
const payers = (call: Call, rows: Registration[]) => [
  ...new Set([...colleagues(call), ...rows.map(({ person }) => person)]),
]

/**
 * The first entity decides the member and the trace for the whole list, so one call must carry one
 * person's payments. An empty list finds no member and is refused.
 */
function register(call: Call, me: MemberPerson) {
  const all = useRegistrations(call.world)
  const entities = call.list<Record<string, string | number>>('PaymentEntityList')
  const person = colleagues(call, me).find((one) => memberId(one) === Number(entities[0]?.PartyMemberID))
  if (!person) throw new Refusal('本支部没有该党员')
  const trace = entities[0]?.PaymentID?.toString()
  // Checked once before the loop, so a single transfer can cover several months in one call but
  // cannot be registered by a second call.
  if (trace && all.some((one) => one.trace === trace)) throw new Refusal('该笔流水已登记')
  // Each id is one above the highest so far, and the 0 makes it 1 in an empty list. A Proportion
  // of 1.5% is stored as 0.015, and one that is not a number as 0.
  for (const entity of entities)
    all.push({
      id: Math.max(0, ...all.map(({ id }) => id)) + 1,
      person,
      name: person.name,
      branch: person.member.branch,
      month: monthIn(entity.EndYearMonth),
      fen: fenOf(entity.PaymentAmount),
      type: Number(entity.PaymentType),
      remark: String(entity.SelfRemark ?? ''),
      time: call.world.now(),
      wage: String(entity.WageBase ?? ''),
      proportion: parseFloat(String(entity.Proportion)) / 100 || 0,
      trace,
    })
  // Runs after all entries are in the list, so that the month reflects the whole call.
  person.member.paidThrough = lastPaid(call.world, person, person.member.paidThrough)
  return done
}

export const routes: Routes = {
  '/moru/v1/get/partymember/unpaid/dues/list': (call) => {
    // If the asked month is 24290 and a member is paid through 24287, three months are due and
    // 2023年12月 is shown as the last paid. Members who are up to date or ahead are filtered out.
    const month = monthIn(call.text('PostTime'))
    const rows = colleagues(call).map((person) => ({
      PartyMemberID: memberId(person),
      PartyMemberName: person.name,
      PaymentAmount: yuan(MONTHLY_DUES),
      MonthCount: month - person.member.paidThrough,
      EndYearMonth: monthText(person.member.paidThrough),
      SelfRemark: '',
    }))
    return many(rows.filter(({ MonthCount }) => MonthCount > 0))
  },
  '/moru/v1/get/partymember/reservepartymember/list': (call) =>
    pageOrNoMore(
      call,
      colleagues(call)
        .filter(({ name }) => name.includes(call.text('KeyWord')))
        .map((person) => {
          const { PartyMemberID, TrueName, WSJFAmount, WSJFEndTime } = memberRecord(call.world, person)
          return {
            PartyMemberID,
            TrueName,
            HeadPhotoUrl: pictureUrl(call, person.headPhoto),
            WSJFAmount,
            WSJFEndTime,
          }
        }),
    ),

  '/moru/v1/post/partymember/payment/register': (call) => register(call, signedInCollector(call)),
  '/moru/v2/post/partymember/payment/register': (call) => register(call, signedInMember(call)),
  '/moru/v1/delete/partymember/payment/register': (call) => {
    // Searches only the collector's own branch, so another branch's registration is answered as
    // not found.
    const found = booked(call, signedInCollector(call)).find(({ id }) => id === call.number('ID'))
    if (!found) throw new Refusal('登记记录不存在', 404)
    const all = useRegistrations(call.world)
    takeOut(all, found)
    const { person, month } = found
    // The month before the removed one is handed to lastPaid in place of the current paidThrough,
    // which may rest on the removed payment. A payer without a member record has nothing to
    // correct.
    if (person.member && !isExtra(found)) person.member.paidThrough = lastPaid(call.world, person, month - 1)
    return done
  },

  '/moru/v1/get/partymember/payment/register/list': (call) => {
    // The default of -1 means no filter by type, since 0 is itself a type.
    const wanted = call.number('DataTypeID', -1)
    return pageOrNoMore(
      call,
      booked(call)
        .filter(({ type }) => wanted < 0 || type === wanted)
        .map(record),
    )
  },
  '/moru/v1/get/partymember/month/list': (call) => pageOrNoMore(call, booked(call).map(record)),
  '/moru/v1/get/personal/partymember/payment/register/list': (call) => {
    // The member must be in the caller's branch, but registered does not filter by branch, so
    // payments made while in another branch are listed too.
    const member = colleagues(call).find((one) => memberId(one) === call.number('PartyMemberID'))
    return pageOrNoMore(call, registered(call, ({ person }) => person === member).map(record))
  },

  '/moru/v2/get/party/membership/dues/collection': (call) => one(totals(booked(call))),
  '/moru/v1/get/payment/month/statistics': (call) => {
    const rows = booked(call)
    const ofType = (wanted: number) => heads(rows.filter(({ type }) => type === wanted))
    const all = useRegistrations(call.world)
    const everyone = payers(call, rows)
    // Looks through all registrations, not just the selected rows, so it counts those who never
    // paid at all. With 10 people, 6 of them in the rows and 1 who never paid,
    // UNPaymentPeopleCount is 3.
    const never = everyone.filter((person) => !all.some((one) => one.person === person)).length
    const earliest = Math.min(...all.map(({ month }) => month))
    return many([
      {
        ...totals(rows),
        DrawDues: totals(rows).SupplementPayment,
        PeopleCount: everyone.length,
        PaymentPeopleCount: heads(rows),
        UNPaymentPeopleCount: everyone.length - heads(rows) - never,
        NeverUnPaymentPeopleCount: never,
        EarliestTime: `${yearOf(earliest)}-${(earliest % 12) + 1}-1`,
        AlreadyPaid: ofType(0),
        GenerationPaid: 0,
        Reduction: ofType(1),
        VoluntaryPayment: ofType(2),
        SpecialPayment: ofType(3),
      },
    ])
  },
  '/moru/v1/get/partymember/paid/dues/month/list': (call) => {
    const rows = bookedInYear(call)
    // The rows arrive newest month first and a Set keeps insertion order, so the months come out
    // in descending order, each once.
    return many(
      [...new Set(rows.map(({ month }) => month))].map((month) => {
        const own = rows.filter((one) => one.month === month)
        return { PaymentMonth: (month % 12) + 1, TotalAmount: sum(own), PaymentPeopleCount: heads(own) }
      }),
    )
  },
  '/moru/v1/get/payment/year/record/list': (call) => {
    // Members without a payment in that year are kept, with totals of zero.
    const rows = bookedInYear(call)
    return many(
      payers(call, rows).map((person) => ({
        PartyMemberName: person.name,
        ...totals(rows.filter((one) => one.person === person)),
      })),
    )
  },
}
