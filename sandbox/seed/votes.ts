/*
 * Gives each branch the same three votes, with tickets already cast by part of its members. Start
 * times count back from the world's clock, so the first vote is still open and the other two have
 * ended. The order is newest first within a branch, and starts again with the next.
 */
import { DAY, HOUR, seed } from '../frame/world'
import { useBranches, type Branch } from './branches'
import { guid } from './identifiers'
import { membersOf, type Person } from './people'

export interface Vote {
  guid: string
  branch: Branch
  title: string
  /** Its path on the file server, or one of the sandbox's pictures. */
  picture: string
  description: string
  multiple: boolean
  most: number
  named: boolean
  start: number
  end: number
  options: { guid: string; title: string; tickets: { voter: Person; time: number }[] }[]
}

const plan = [
  {
    title: '推荐年度优秀党员',
    description:
      '请结合一年来的学习、履职和服务群众情况，推荐您心目中的优秀党员。结果将报支部委员会研究后公示。',
    options: '徐大勇 马春花 朱永福 胡晓玲',
    most: 2,
    named: true,
  },
  {
    title: '村口广场健身器材选址',
    description: '镇里配发的一批健身器材即将到村。支部初选了三处位置，请从方便老人和孩子的角度选择一处。',
    options: '广场东侧樟树下 党群服务中心门前 小学对面空地',
    most: 1,
    named: true,
  },
  {
    title: '选出你最喜欢的一堂党课',
    description: '今年支部共讲了四堂党课。得票最多的一堂将推荐参加全镇交流。',
    options: '从身边小事做起 讲好我们村的故事 学党章守党规 乡村振兴怎么干',
    most: 1,
    named: false,
  },
]

/** The newest first. The people whom the README lists haven't voted yet. */
export const useVotes = seed((world) =>
  useBranches(world).flatMap((branch) => {
    const voters = membersOf(world, branch.OrganizID).filter(({ id }) => id > 13)
    return plan.map(({ options, ...vote }, order): Vote => {
      // Starts lie 2, 11 and 20 days back. With seven days to run, the first has five left.
      const start = world.now() - (order * 9 + 2) * DAY
      // Each voter casts one ticket per vote, even where two are allowed. The index modulo 7, then
      // modulo the number of options, keeps the result uneven: of seven voters, four options get
      // 2, 2, 2 and 1, and three options get 3, 2 and 2. In the second step the index counts
      // within the option, so its tickets come five hours apart.
      return {
        ...vote,
        guid: guid(`vote ${branch.OrganizID} ${order}`),
        branch,
        picture: `poster-${[7, 5, 6][order]}.jpg`,
        multiple: vote.most > 1,
        start,
        end: start + 7 * DAY,
        options: options.split(' ').map((title, place, all) => ({
          guid: guid(`vote option ${branch.OrganizID} ${order} ${place}`),
          title,
          tickets: voters
            .filter((_, at) => (at % 7) % all.length === place)
            .map((voter, at) => ({ voter, time: start + (at + 1) * 5 * HOUR })),
        })),
      }
    })
  }),
)
