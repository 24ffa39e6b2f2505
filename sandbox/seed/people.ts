/*
 * Builds the people of the sandbox and finds them again by token or by branch. The functions share
 * the list and objects of usePeople, so someone added, or someone who leaves a branch, shows up
 * that way in later lookups. Ids are handed out in order of creation and feed guids, phone
 * numbers, portraits and some birthdays, which makes the order of the calls part of the data.
 * Whether the member field is set decides who counts as a party member.
 */
import { monthAt } from '../frame/times'
import { seed, type World } from '../frame/world'
import { GROUP, HILL, RIVER, SCHOOL, useBranches, type Branch } from './branches'
import { digest, guid, identityNumber } from './identifiers'

/** The password of everyone who has one. */
export const PASSWORD = 'sandbox1'

export interface Person {
  id: number
  guid: string
  name: string
  mobile: string
  /** Empty until a first password is set. */
  password: string
  formerPasswords: string[]
  female: boolean
  birthday: string
  identityNumber: string
  headPhoto: string
  /** Role on the comprehensive-service platform: 0 visitor to 3 administrator. */
  platformRole: number
  member?: Member
}

export interface Member {
  branch: Branch
  joined: string
  post: string
  administrator: boolean
  /** Administrator of the committee above the branch. */
  general: boolean
  secretary: boolean
  collector: boolean
  /** Has a payment card from the start. */
  bankCard: boolean
  /** The last month whose dues are paid. */
  paidThrough: number
}

type Post = Partial<Omit<Member, 'branch' | 'paidThrough'>>

export const NO_POSTS = {
  administrator: false,
  general: false,
  secretary: false,
  collector: false,
  bankCard: false,
}

/** Everyone the user centre knows. Names, numbers and places are made up. */
export const usePeople = seed((world): Person[] => {
  const branches = useBranches(world)
  const thisMonth = monthAt(world.now())
  let id = 0
  // The id goes up first because the fields below read the new value. Women get an even number for
  // identityNumber and an odd portrait, men the reverse: id 5, a woman, gives 10 and portrait-3,
  // and id 6, a man, gives 13 and portrait-6.
  const person = (name: string, female: boolean, birthday: string, platformRole = 1): Person => ({
    id: ++id,
    guid: guid(`person ${id}`),
    name,
    mobile: `138${String(id).padStart(8, '0')}`,
    password: PASSWORD,
    formerPasswords: [],
    female,
    birthday,
    identityNumber: identityNumber(birthday, id * 2 + (female ? 0 : 1)),
    headPhoto: `portrait-${((id * 2) % 8) + (female ? 1 : 2)}.jpg`,
    platformRole,
  })
  // Posts that aren't named stay false, as NO_POSTS is spread before them. An unpaid of 0 means
  // paid up to this month, 2 that the last paid month is two back.
  const member = (
    branchId: number,
    name: string,
    female: boolean,
    birthday: string,
    { unpaid = 0, ...post }: Post & { unpaid?: number } = {},
  ): Person => {
    const branch = branches.find((one) => one.OrganizID === branchId)
    if (!branch) throw new Error(`No branch ${branchId}`)
    const joined = `${Number(birthday.slice(0, 4)) + 24}-07-01`
    return {
      ...person(name, female, birthday),
      member: { branch, joined, post: '党员', ...NO_POSTS, ...post, paidThrough: thisMonth - unpaid },
    }
  }
  // These thirteen take ids 1 to 13, and points.ts relies on that through SIGNING_IN. Someone put
  // in between shifts the ids that follow.
  const first = [
    member(RIVER, '李明辉', false, '1990-06-18', { unpaid: 2 }),
    person('周文博', false, '1988-09-03', 2),
    person('高建平', false, '1979-01-25', 3),
    person('陈思雨', true, '1996-04-12'),
    member(RIVER, '王秀兰', true, '1982-03-08', { administrator: true, post: '组织委员' }),
    member(RIVER, '张国强', false, '1971-11-30', { secretary: true, post: '支部书记' }),
    member(RIVER, '赵红梅', true, '1985-08-21', { collector: true, bankCard: true, post: '纪检委员' }),
    member(RIVER, '孙志远', false, '1976-05-14', { general: true, administrator: true, post: '镇党委委员' }),
    member(GROUP, '何俊峰', false, '1987-02-10', { unpaid: 1 }),
    member(GROUP, '罗雅琴', true, '1983-12-02', { administrator: true, post: '组织委员' }),
    member(SCHOOL, '吴小燕', true, '1992-10-09'),
    { ...member(HILL, '郑海波', false, '1995-07-27'), password: '' },
    member(HILL, '刘桂英', true, '1978-09-19', { administrator: true, secretary: true, post: '支部书记' }),
  ]
  // The id in the birthday is still the previous person's, as the text is made before member
  // counts up. After id 13 the first villager gets year 65 + 91 % 34 = 88, month 5 and day 14:
  // 1988-05-14. The remainders keep months within 1 to 9 and days within 10 to 18.
  const others = (branchId: number, names: string) =>
    names
      .split(' ')
      .map((name, at) =>
        member(branchId, name, at % 2 === 1, `19${65 + ((id * 7) % 34)}-0${(id % 9) + 1}-1${id % 9}`),
      )
  const villagers = others(RIVER, '徐大勇 马春花 朱永福 胡晓玲 林振华 郭美珍 宋立新 谢雨晴 韩德贵 唐玉洁')
  for (const [at, unpaid] of [3, 4, 1, 1].entries())
    Object.assign(villagers[at]!.member!, { paidThrough: thisMonth - unpaid, bankCard: at === 0 })
  return [
    ...first,
    ...villagers,
    ...others(HILL, '冯长河 董月娥 萧文斌 程秋菊 曹建军 袁丽华'),
    ...others(SCHOOL, '邓学文 许静怡 傅成林'),
    ...others(GROUP, '沈志刚 曾慧敏 彭卫东 吕佳宁'),
  ]
})

/** The two digits of a person's roles: platform, then party. */
export function roles({ platformRole, member }: Person) {
  // The highest post wins, so general is tested before administrator: id 8 holds both and gets 14.
  const party = !member ? 1 : member.general ? 4 : member.administrator ? 3 : 2
  return `${platformRole}${party}`
}

/**
 * The token stays the same when the password changes or the server restarts.
 * So a user's other phones stay signed in until the app is started there again.
 */
const signToken = (person: Person, order: string) => digest(`${person.guid} ${order}`)

/** Someone who registers by phone: no password and no branch yet. */
export function addPerson(world: World, mobile: string) {
  const people = usePeople(world)
  const id = Math.max(...people.map((one) => one.id)) + 1
  const person: Person = {
    id,
    guid: guid(`person ${id} ${mobile}`),
    name: `用户${mobile.slice(-4)}`,
    mobile,
    password: '',
    formerPasswords: [],
    female: false,
    birthday: '',
    identityNumber: '',
    headPhoto: '',
    platformRole: 1,
  }
  people.push(person)
  return person
}

/** Records go on naming the person. */
export const leaveBranch = (person: Person) => Object.assign(person, { member: undefined })

const useSignIns = seed(() => ({ count: 0 }))

export function newToken(world: World, person: Person) {
  // The counter keeps two sign-ins in the same millisecond apart. Base 36 has no hyphen, which
  // matters because personByToken splits on it.
  const order = `${world.now().toString(36)}${(++useSignIns(world).count).toString(36)}`
  return `${person.id}-${order}-${signToken(person, order)}`
}

export function personByToken(world: World, token: string) {
  // Tokens aren't looked up in a list: the signature is worked out again from the person and the
  // order. A token with parts missing, or with an unknown id, gives undefined.
  const [id, order = '', signature] = token.split('-')
  const person = usePeople(world).find((one) => one.id === Number(id))
  return person && signToken(person, order) === signature ? person : undefined
}

export type MemberPerson = Person & { member: Member }

export const isMember = (person: Person): person is MemberPerson => person.member !== undefined

export const memberId = ({ id }: Person) => 5000 + id

export const globalId = (person: Person) => `M${memberId(person)}`

export const allMembers = (world: World) => usePeople(world).filter(isMember)

/**
 * Keeps the order of usePeople, on which older-notices.ts relies when it counts members from the
 * end.
 */
export const membersOf = (world: World, branchId: number) =>
  allMembers(world).filter(({ member }) => member.branch.OrganizID === branchId)
