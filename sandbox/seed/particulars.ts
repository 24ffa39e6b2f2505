import { flag } from '../frame/replies'
import { seed, type World } from '../frame/world'
import type { Person } from './people'

/** Codes count from 1. */
export const NATIONS =
  '汉族 蒙古族 回族 藏族 维吾尔族 苗族 彝族 壮族 布依族 朝鲜族 满族 侗族 瑶族 白族 土家族 畲族'.split(' ')
export const POLITICAL_FACES = ['正式党员', '预备党员']

/** Floating members, each with the branch in which they take part. */
const FLOWN: Record<string, string> = { 宋立新: '云江市高新区物流园党支部', 曾慧敏: '临江村党支部' }

export const particulars = (nation: number, face: number, inflow?: string) => ({
  NationCode: String(nation),
  NationName: NATIONS[nation - 1],
  PoliticalID: face,
  PoliticalFace: POLITICAL_FACES[face - 1],
  IsFlow: flag(inflow !== undefined),
  IntPassState: inflow === undefined ? 0 : 100,
  FloatingOrgName: inflow ?? '暂无',
})

/** What administrators have entered, by person. */
export const useParticulars = seed(() => new Map<string, ReturnType<typeof particulars>>())

export const particularsOf = (world: World, { guid, name }: Person) =>
  useParticulars(world).get(guid) ?? particulars(1, 1, FLOWN[name])
