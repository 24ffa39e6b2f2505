import { monthAt } from '../frame/times'
import { DAY, seed, type World } from '../frame/world'
import { GROUP, RIVER, type Branch } from './branches'
import { allMembers, type MemberPerson, type Person } from './people'

// Amounts are counted in fen.
export const yuan = (fen: number) => (fen / 100).toFixed(2)
export const fenOf = (amount: unknown) => Math.round(Number(amount) * 100)

export const MONTHLY_DUES = 1000

export interface Account {
  holder: MemberPerson
  number: string
  /** Only a public account has a name of its own. */
  name?: string
}

export interface Transfer {
  id: string
  branchId: number
  party: string
  /** Below 0 when it leaves the branch's account. */
  fen: number
  remark: string
  time: number
  /** Whose card was debited, and which, when it was paid through the app. */
  payer?: string
  card?: string
}

export interface Registration {
  id: number
  person: Person
  /** The member's name and branch at that time. */
  name: string
  branch: Branch
  month: number
  fen: number
  type: number
  remark: string
  time: number
  wage: string
  proportion: number
  /** The transfer by which it was paid. */
  trace?: string
}

const cardOf = ({ id }: MemberPerson) => `990010000000000${String(id).padStart(4, '0')}`

/** Payment cards by their holder, and collection accounts by branch: two branches have none. */
export const useAccounts = seed((world) => {
  const all = allMembers(world)
  const collection = new Map<number, Account>()
  const collector = all.find(({ member }) => member.collector)
  const clerk = all.find(({ member }) => member.branch.OrganizID === GROUP)
  if (collector) collection.set(RIVER, { holder: collector, number: '9900200000000008866' })
  if (clerk) collection.set(GROUP, { holder: clerk, number: '990030001188', name: '清河电站党支部党费专户' })
  const holders = all.filter(({ member }) => member.bankCard)
  return { collection, payment: new Map(holders.map((holder) => [holder.guid, cardOf(holder)])) }
})

/** The newest first. */
export const useTransfers = seed((world): Transfer[] => {
  const villagers = allMembers(world).filter(({ member }) => member.branch.OrganizID === RIVER)
  const rows = [
    { party: '马春花', fen: 10_000, remark: '党费' },
    { party: '青石镇党委', fen: -1_286_000, remark: '上缴党费' },
    { party: '陈思雨', fen: 1000, remark: '代父亲交党费' },
    ...villagers.map((one) => ({
      party: one.name,
      fen: MONTHLY_DUES,
      remark: `缴纳:${one.name}`,
      payer: one.guid,
      card: cardOf(one),
    })),
  ]
  return rows.map((row, at) => ({
    ...row,
    id: `T${100 - at}`,
    branchId: RIVER,
    time: world.now() - (at + 1) * 3 * DAY,
  }))
})

/** All members' dues of the last year, the newest first. */
export const useRegistrations = seed((world): Registration[] => {
  const now = monthAt(world.now())
  let id = 0
  return Array.from({ length: 13 }, (_, back) => now - back).flatMap((month) =>
    allMembers(world)
      .filter(({ member }) => month <= member.paidThrough)
      .map((person) => {
        const late = (person.id + month) % 6 === 0
        const day = new Date(Math.floor(month / 12), month % 12, 20 - (person.id % 18), 9, person.id)
        return {
          id: ++id,
          person,
          name: person.name,
          branch: person.member.branch,
          month,
          // One member pays a lot each month, so that statistics show totals as long as 1298.75.
          fen: person.member.general ? 115_875 - (month % 4) * 21_050 : MONTHLY_DUES,
          type: late ? 4 : 0,
          remark: late ? '现金补缴' : `缴纳:${person.name}`,
          time: Math.min(day.getTime(), world.now()),
          wage: '2000.00',
          proportion: 0.005,
        }
      }),
  )
})

/** Voluntary and special dues aren't paid for a certain month. */
export const isExtra = ({ type }: Registration) => type === 2 || type === 3

/** The last month that is registered for somebody. */
export function lastPaid(world: World, person: Person, otherwise: number) {
  const months = useRegistrations(world).filter((one) => one.person === person && !isExtra(one))
  return months.length ? Math.max(...months.map(({ month }) => month)) : otherwise
}
