import { seed, type World } from '../frame/world'
import { guid } from './identifiers'

export interface Branch {
  OrganizID: number
  OrganizGUID: string
  OrganizGloabId: string
  /** Dotted: a branch's code begins with those of the organisations above it. */
  OrganizCode: string
  OrganizName: string
  OrganizShortName: string
  parentId: number
}

const branch = (id: number, parentId: number, code: string, name: string, short: string): Branch => ({
  OrganizID: id,
  OrganizGUID: guid(`branch ${id}`),
  OrganizGloabId: guid(`organisation ${id}`),
  OrganizCode: code,
  OrganizName: name,
  OrganizShortName: short,
  parentId,
})

export const RIVER = 101
export const HILL = 102
export const SCHOOL = 103
export const GROUP = 901

/** One province: two committees with their branches, and a branch of the group company. */
export const useBranches = seed(() => [
  branch(1, 0, '36.', '中国共产党云江省委员会', '云江省委'),
  branch(10, 1, '36.010.', '中国共产党清河县青石镇委员会', '青石镇党委'),
  branch(RIVER, 10, '36.010.001.', '中国共产党清河县青石镇临江村支部委员会', '临江村党支部'),
  branch(HILL, 10, '36.010.002.', '中国共产党清河县青石镇云山村支部委员会', '云山村党支部'),
  branch(SCHOOL, 10, '36.010.003.', '中国共产党清河县青石镇中心小学支部委员会', '中心小学党支部'),
  branch(90, 1, '36.900.', '中国共产党云江能源集团有限公司委员会', '云江能源集团党委'),
  branch(GROUP, 90, '36.900.001.', '中国共产党云江能源集团清河电站支部委员会', '清河电站党支部'),
])

/** The branches themselves, without the committees above them. */
export const baseBranches = (world: World) => useBranches(world).filter(({ OrganizID }) => OrganizID > 100)
