import { DAY, HOUR, seed } from '../frame/world'
import { useBranches, type Branch } from './branches'
import { guid } from './identifiers'

/** A meeting of a branch, from its notice to its minutes. */
export interface Meeting {
  guid: string
  branch: Branch
  /** "101" committee, "102" group, "103" general meeting, "104" lesson. */
  type: string
  title: string
  address: string
  start: number
  end: number
  posted: number
  poster: string
  minutes: boolean
  signed: Set<string>
}

export const MEETING_TYPES: Record<string, string> = {
  101: '支部委员会',
  102: '党小组会',
  103: '支部党员大会',
  104: '党课',
}

/** Title, type, and hours from now to the start. */
const plan: [string, string, number][] = [
  ['学习冬季农业生产政策', '103', 0.5],
  ['讨论困难家庭帮扶名单', '101', 2 * 24],
  ['开展“我为群众办实事”交流', '102', -3],
  ['党课：从身边小事做起', '104', -5 * 24],
  ['通报三季度党务工作', '103', -20 * 24],
  ['研究茶园改造方案', '101', -33 * 24],
]

export const useMeetings = seed((world): Meeting[] =>
  useBranches(world)
    .filter(({ OrganizID }) => OrganizID > 100)
    .flatMap((branch) =>
      plan.map(([title, type, hours], order) => ({
        guid: guid(`meeting ${branch.OrganizID} ${order}`),
        branch,
        type,
        title,
        address: `${branch.OrganizShortName.replace('党支部', '')}党群服务中心二楼会议室`,
        start: world.now() + hours * HOUR,
        end: world.now() + (hours + 2) * HOUR,
        posted: world.now() + Math.min(hours * HOUR - DAY, -order * HOUR - HOUR),
        poster: `poster-${order + 1}.jpg`,
        minutes: hours < -24,
        signed: new Set<string>(),
      })),
    ),
)
