import type { PointsEvaluation, PointsStandardItem } from '@/subjects/points/records'
import { timeText } from '../frame/times'
import { DAY, seed, type World } from '../frame/world'
import type { Branch } from './branches'
import { guid } from './identifiers'
import { allMembers, membersOf, type MemberPerson, type Person } from './people'

export type Item = PointsStandardItem & { IntegralType: number }
export type Evaluation = Partial<PointsEvaluation> & Pick<PointsEvaluation, 'ScoreCount' | 'RecordList'>

/** One member's month, as far as it has come. */
export interface Month {
  guid: string
  person: Person
  /** Where it was evaluated last. */
  branch: Branch
  /** yyyy-MM */
  month: string
  self?: Evaluation
  /** By the member who gave it. */
  mutual: Map<string, Evaluation>
  first?: Evaluation
  final?: Evaluation
}

const STANDARD: [category: number, points: number, text: string][] = [
  [0, 20, '按时参加“三会一课”和主题党日活动，不迟到、不早退'],
  [0, 25, '坚持理论学习，完成支部布置的学习任务并做好笔记'],
  [0, 15, '每月按时足额交纳党费'],
  [1, 20, '立足岗位履职尽责，完成支部交办的任务'],
  [1, 10, '联系服务群众，每月走访联系户不少于一次'],
  [2, 5, '获得镇级以上表彰奖励'],
  [2, 5, '在防汛抢险、矛盾调解等急难任务中表现突出'],
  [3, 3, '无故缺席组织生活'],
  [3, 5, '不执行支部决议，或群众反映问题经查属实'],
]

const WORK = [
  '参加支部党员大会和主题党日，走访联系户3户，协助村里完成秋粮收购登记。',
  '完成本月学习任务，参加河道清理志愿服务两次，为两位老人代办医保缴费。',
  '按时参加组织生活，在人居环境整治中包干村东片区，调解邻里纠纷一起。',
]

/** Every branch begins with the same standard. */
const useStandards = seed(() => new Map<number, Item[]>())

export function standardOf(world: World, { member }: MemberPerson) {
  const [standards, branch] = [useStandards(world), member.branch.OrganizID]
  const items =
    standards.get(branch) ??
    STANDARD.map(([IntegralType, Integralno, Integraldesc], at) => ({
      Guid: guid(`standard ${branch} ${at}`),
      Integraldesc,
      Integralno,
      IntegralType,
      AddTime: world.now() - 500 * DAY,
    }))
  standards.set(branch, items)
  return items
}

export const packageOf = ({ member }: MemberPerson) => guid(`package ${member.branch.OrganizID}`)

export const isElderly = (person: Person) => person.name === '韩德贵'

export function monthsAgo(world: World, months: number) {
  const now = new Date(world.now())
  return timeText(new Date(now.getFullYear(), now.getMonth() - months).getTime()).slice(0, 7)
}

const emptyMonth = (person: MemberPerson, month: string): Month => ({
  guid: guid(`points ${person.guid} ${month}`),
  person,
  branch: person.member.branch,
  month,
  mutual: new Map(),
})

/** An evaluation that loses points on the first items, and has a bonus of 2. */
function evaluation(world: World, person: MemberPerson, lost: number): Evaluation {
  const RecordList = standardOf(world, person).map(({ Guid, Integraldesc, Integralno, IntegralType }, at) => {
    const IntegralScore = IntegralType < 2 ? Integralno - ([lost / 2, lost / 2][at] ?? 0) : at === 6 ? 2 : 0
    return { IntegralGuid: Guid, Integraldesc, Integralno, IntegralScore, IntegralType }
  })
  return {
    PackageGuid: packageOf(person),
    Jobdesc: WORK[person.id % WORK.length],
    ApplyScore: 60 - lost,
    TaskScore: 30,
    PlusScore: 2,
    PlusScoreReason: '汛期连续值守，及时转移低洼处群众。',
    MinusScore: 0,
    ScoreCount: 92 - lost,
    RecordList,
  }
}

const VETO = { NoPass: 1, ApplyScore: 0, TaskScore: 0, PlusScore: 0, ScoreCount: 0 }
/** The last id of the people to sign in as. They haven't evaluated the present month yet. */
const SIGNING_IN = 13

/** Fourteen finished months, one of them vetoed, and the present one under way. */
export const useMonths = seed((world) => {
  const months: Month[] = []
  const members = allMembers(world)
  for (const person of members)
    for (let ago = 0; ago <= 14; ago++) {
      const month = emptyMonth(person, monthsAgo(world, ago))
      const known = person.id <= SIGNING_IN
      const lost =
        [1, 5].includes(person.id) && ago === 1 ? 4.5 : (person.id * 7 + ago * 3) % (known ? 12 : 36)
      const reached = ago ? 4 : known ? 0 : person.id % 4
      const scored = (less: number) => evaluation(world, person, Math.max(less, 0))
      if (!isElderly(person)) {
        if (reached >= 1) month.self = scored(lost - 2)
        if (reached >= 2) month.mutual.set('', scored(lost + 1))
        if (reached >= 3) month.first = { ...scored(lost - 1), Reason: '经支委会核实，情况属实。' }
      }
      if (reached >= 4) month.final = { ...scored(lost), Reason: '经支部党员大会评议，同意支委初评意见。' }
      if (month.final && ago === 1 && person.name === '宋立新')
        Object.assign(month.final, VETO, { Reason: '违反工作纪律，实行一票否决，党员积分清零。' })
      months.push(month)
    }
  return months
})

/** A member's month. It is created when it is first asked for. */
export function monthOf(world: World, person: MemberPerson, month: string) {
  const months = useMonths(world)
  const found = months.find((one) => one.person === person && one.month === month)
  if (!found) months.push(emptyMonth(person, month))
  return found ?? months.at(-1)!
}

/** The month of everybody in the branch. What a branch has decided stays there when the member leaves. */
export function branchMonths(world: World, { member: { branch } }: MemberPerson, month: string) {
  for (const person of membersOf(world, branch.OrganizID)) monthOf(world, person, month)
  return useMonths(world).filter(
    (one) => one.month === month && (one.final ? one.branch : one.person.member?.branch) === branch,
  )
}
