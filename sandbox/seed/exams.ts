/*
 * Turns a compact question bank into questions with GUIDs, and seeds papers with finished attempts
 * at them. All papers share the same questions; an attempt stores only the chosen options' GUIDs,
 * and isRight works out the result from them.
 */
import { DAY, HOUR, seed } from '../frame/world'
import { guid } from './identifiers'
import { usePeople, type Person } from './people'

/** Question, options with the right ones starred, and a picture. */
const bank: [text: string, options: string, picture?: string][] = [
  ['预备党员的预备期为多长时间？', '半年|*一年|一年半|两年'],
  ['党支部党员大会一般多久召开一次？', '每月|*每季度|每半年|每年'],
  ['下列哪些属于“三会一课”？', '*支部党员大会|村民代表会议|工作例会|*党课'],
  ['图中的党群服务中心应当向谁开放？', '仅支部委员|仅本村党员|*党员和群众', 'room-2.jpg'],
  ['党员应当履行的义务包括哪些？', '*执行党的决定|*遵守党的纪律|*密切联系群众|只参加感兴趣的活动'],
]

/**
 * The star is removed from the text and kept as `right`. Five questions give 20 points each, and
 * the score adapts when the bank grows.
 */
export const QUESTIONS = bank.map(([text, options, picture = ''], at) => ({
  guid: guid(`question ${at}`),
  text,
  picture,
  score: 100 / bank.length,
  options: options.split('|').map((option, place) => ({
    guid: guid(`option ${at} ${place}`),
    text: option.replace('*', ''),
    right: option.startsWith('*'),
  })),
}))

export type Question = (typeof QUESTIONS)[number]

/**
 * Seeded attempts skip the first `person.id % 3` questions and answer the rest correctly: person 6
 * gets 100 points, person 7 gets 80 and person 8 gets 60.
 */
export interface Attempt {
  guid: string
  person: Person
  formal: boolean
  time: number
  seconds: number
  /** The options that were chosen. */
  chosen: string[]
}

/**
 * Needs an exact match: a missing right option fails the question just as an extra wrong one does.
 */
export const isRight = ({ options }: Question, { chosen }: Attempt) =>
  options.every((option) => option.right === chosen.includes(option.guid))

/**
 * Split at spaces, so a name can't contain one, and the first line needs its trailing space.
 */
const names = (
  '党务知识应知应会测试 党章学习月度自测 组织生活制度测试 发展党员工作测试 党员义务与权利测试 党费知识小测验 ' +
  '秋季党员轮训结业测试 支部委员业务测试 新党员入门测试 群众工作方法测试 春季学习成果测试 年初摸底测试'
).split(' ')

/** The three newest papers are open. Most members have handed them in, but not the people whom the README lists. */
export const usePapers = seed((world) =>
  names.map((name, order) => ({
    guid: guid(`paper ${order}`),
    name,
    cover: order % 3 === 2 ? '' : `landscape-${((order * 7 + 3) % 12) + 1}.jpg`,
    added: world.now() - DAY - order * 12 * DAY,
    end: world.now() + (30 - order * 12) * DAY,
    attempts: usePeople(world)
      .filter(({ id, member }) => member && (id > 13 || [6, 7, 8].includes(id)))
      .map((person): Attempt => ({
        guid: guid(`attempt ${order} ${person.id}`),
        person,
        formal: true,
        time: world.now() - order * 12 * DAY - HOUR,
        seconds: 48 + ((person.id * 53) % 400),
        chosen: QUESTIONS.slice(person.id % 3).flatMap(({ options }) =>
          options.filter(({ right }) => right).map((option) => option.guid),
        ),
      })),
  })),
)
