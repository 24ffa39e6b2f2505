/*
 * Checks which controls `controlsFor` offers, by role, way of access, state of the theme day and
 * time. Each case changes a few fields of a basic notice, and the helper turns the result into a
 * string of names that are switched on.
 */
import { expect, it } from 'vitest'
import { type PartyMemberInfo, savePartyMemberInfo } from '@/core/records'
import type { ZtdrActivity } from './records'
import { type Way, controlsFor } from './viewer'

/**
 * Made-up times; only their order counts, with cases exactly at a limit and one past it.
 */
const [START, END] = [1000, 2000]
/**
 * Belongs to the same branch as the user that `offered` saves, so `sameOrg` holds unless a case
 * sets another branch.
 */
const NOTICE = { ThemeType: 0, ActiveStatus: 1, OrganizGloabId: 'own', StartTime: START, EndTime: END }
const SUMMARY = { ThemeType: 1, ActiveStatus: 3 }
const OTHERS = { OrganizGloabId: 'other' }

/**
 * The user is saved first, because `controlsFor` reads the branch from there. `isAdmin` and
 * `sameOrg` are taken out, as they are no controls. The names follow the order of the returned
 * object, so the expected strings must too.
 */
function offered(role: string, way: Way, day: Partial<ZtdrActivity>, now: number) {
  savePartyMemberInfo({ RoleIdentity: role, OrganizGloabId: 'own' } as PartyMemberInfo)
  const { isAdmin, sameOrg, ...controls } = controlsFor(way, { ...NOTICE, ...day } as ZtdrActivity, now)
  return Object.entries(controls)
    .flatMap(([name, on]) => (on ? name : []))
    .join(' ')
}

// At START exactly, a summary can be written only if the status is 2, as 1000 < 1000 is false. The
// code for signing in is still offered at END and gone at END + 1.
it.each<[string, Way, Partial<ZtdrActivity>, number, string]>([
  ['a notice at its start', {}, {}, START, 'publish edit remove signInCode signForOthers'],
  [
    'a notice said to run',
    {},
    { ActiveStatus: 2 },
    START,
    'publish remove signInCode writeSummary signForOthers',
  ],
  [
    'a notice at its end',
    {},
    { ActiveStatus: 3 },
    END,
    'publish remove signInCode writeSummary signForOthers',
  ],
  ['a notice after its end', {}, { ActiveStatus: 3 }, END + 1, 'publish remove writeSummary signForOthers'],
  ['an archived notice', {}, { IsArchive: 1 }, END + 1, 'publish remove signForOthers'],
  ['a summary', {}, SUMMARY, END, 'publish edit remove likeAndShare signForOthers'],
  ['an archived summary', {}, { ...SUMMARY, IsArchive: 1 }, END, 'publish remove likeAndShare signForOthers'],
  ["another branch's notice", {}, OTHERS, END, 'publish signInCode writeSummary'],
  ["another branch's summary", {}, { ...SUMMARY, ...OTHERS }, END, 'publish likeAndShare'],
  ["a floating member's notice", { flowTag: true }, {}, END, 'edit remove'],
  ["a floating member's summary", { flowTag: true }, SUMMARY, END, 'edit remove'],
  ['a notice opened from outside', { resource: 'wap' }, {}, END, ''],
  ['a summary opened from outside', { resource: 'wap' }, SUMMARY, END, 'likeAndShare'],
])('offers an administrator the controls of %s', (_what, way, day, now, controls) => {
  expect(offered('partymgr', way, day, now)).toBe(controls)
})

// An empty role stands for a member. Liking and sharing depend on the summary and not on the role.
it('offers a member nothing but to like and share a summary', () => {
  expect(offered('', {}, {}, END)).toBe('')
  expect(offered('', {}, SUMMARY, END)).toBe('likeAndShare')
})
