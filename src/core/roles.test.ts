/*
 * Checks the role helpers against records written through the same stores that the app reads. The
 * tests save a signed-in user, a member record or the module switches, then call the helpers,
 * which take no record here and look it up themselves.
 */
import { beforeEach, expect, test } from 'vitest'
import { cache } from '@/runtime/stores'
import { setSettings } from '@/runtime/settings'
import { type PartyMemberInfo, savePartyMemberInfo, saveUCUserInfo } from './records'
import {
  COLUMN_STATUS,
  getPartyRoleId,
  getRUTZRole,
  isModuleOn,
  isPartyTollkeeper,
  isPartyer,
  isVqParty,
} from './roles'

// Empties the storage so that no user or member record of an earlier case answers for the next.
beforeEach(() => {
  localStorage.clear()
  setSettings({ PERMISSION_ORG_CODE: '36.900.' })
})

// '23' splits into 2 and 3. A single digit or a number isn't a two-digit text, so `userRoles`
// falls back to '00'.
test.each<[roles: string | number | undefined, platform: number, party: number]>([
  ['23', 2, 3],
  ['2', 0, 0],
  [0, 0, 0],
  [undefined, 0, 0],
])('role digits %s', (Roles, platform, party) => {
  // The undefined case stores no user at all.
  if (Roles !== undefined)
    saveUCUserInfo({
      Token: 't',
      EntityT: { Id: 1, Guid: '', LoginName: '', TrueName: '', Mobile: '', Roles },
    })
  expect([getRUTZRole(), getPartyRoleId()]).toEqual([platform, party])
})

// The second code contains '36.900.' but doesn't begin with it, so it is outside the group.
// `Tollkeeper` counts as text and as number.
test.each<[Partial<PartyMemberInfo>, member: boolean, collector: boolean, group: boolean]>([
  [{ PartyMemberGUID: 'm', Tollkeeper: '1', OrganizCode: '36.900.7' }, true, true, true],
  [{ PartyMemberGUID: '', Tollkeeper: 1, OrganizCode: '01.36.900.7' }, false, true, false],
  [{ PartyMemberGUID: 'm', Tollkeeper: 0 }, true, false, false],
])('member checks of %o', (record, member, collector, group) => {
  savePartyMemberInfo(record as PartyMemberInfo)
  expect([isPartyer(), isPartyTollkeeper(), isVqParty()]).toEqual([member, collector, group])
})

// Module 7 is missing from the list and stays hidden; 8 matches although its id and switch are
// numbers.
test('a module shows only when its switch says so', () => {
  cache.set(COLUMN_STATUS, [
    { ModuleId: '5', ModulePrivileges: '0' },
    { ModuleId: '6', ModulePrivileges: '1' },
    { ModuleId: 8, ModulePrivileges: 0 },
  ])
  expect((['5', '6', '7', '8'] as const).map(isModuleOn)).toEqual([true, false, false, true])
})
