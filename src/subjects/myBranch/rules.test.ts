/*
 * Checks the pure rules of the branch pages (tags, masking, bank ties, saved fields, form checks,
 * plain text) and the store of pending phone verifications. The rules are called directly with
 * table rows, while the store runs against a map in memory that is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { BranchMemberItem } from '@/subjects/members/records'
import { delHtmlTag } from './branchRecord'
import { bankTie, hideCard, savedFields } from './memberDetail'
import { tagsOf } from './memberList'
import { newMemberChecks } from './newMember'
import {
  NEW_MEMBER,
  PHONE_CHANGE,
  getCachePartyMemberByPhoneNumber,
  getCachePartyMemberList,
  removeCachePartyMemberByMobile,
  saveCachePartyMember,
} from './pendingPhones'

/**
 * `vi.mock` is lifted above the imports, so the map it uses has to be hoisted too.
 */
const secrets = vi.hoisted(() => new Map<string, unknown>())
// A `Map` is enough here: it has the `get` and `set` that the store calls, and awaiting their
// plain results works.
vi.mock('@/core/userSecrets', () => ({ userSecrets: secrets }))
beforeEach(() => secrets.clear())

// A secretary who is also an administrator gets only the secretary's tag. The order of the tags
// counts, since the arrays are compared whole.
test.each([
  [{ IsSecretary: 1, RoleIdentity: 'partymgr' }, ['支部书记']],
  [{ RoleIdentity: 'partymgr', Tollkeeper: 1, IsFlow: 1 }, ['支部管理员', '流动党员', '党费归集员']],
  [{ IsSecretary: 0, RoleIdentity: '', Tollkeeper: 0 }, []],
])('a member with %j is tagged %j', (roles, tags) => {
  expect(tagsOf(roles as BranchMemberItem).map(({ text }) => text)).toEqual(tags)
})

// The first and last four characters stay and the length is kept: 18 characters show 10 stars, 15
// show 7.
test.each([
  ['36010219900618003X', '3601**********003X'],
  ['360102900618003', '3601*******8003'],
  ['', ''],
])('the identity number "%s" is shown as "%s"', (card, shown) => expect(hideCard(card)).toBe(shown))

// Each row drops the mark that decided the one before, which proves the order of precedence.
test.each([
  [{ Tollkeeper: 1, IsBindTollkeeper: 1, IsBindBankCard: 1 }, '该用户已是归集员'],
  [{ IsBindTollkeeper: 1, IsBindBankCard: 1 }, '该用户已绑定归集卡'],
  [{ IsBindBankCard: 1 }, '该用户已绑定个人卡'],
  [{ Tollkeeper: 0 }, ''],
])('a member known to the bank gets the first reason that applies: %j', (marks, reason) =>
  expect(bankTie(marks)).toBe(reason),
)

// The branch name is saved, trimmed, only if both flags are true; otherwise the placeholder is
// saved.
test.each([
  [true, true, '物流园党支部'],
  [true, false, '暂无'],
  [false, true, '暂无'],
])('floating: %s, with a field for the branch: %s, saves %s', (floating, namesInflow, saved) => {
  const copy = { TrueName: '钱七', FloatingOrgName: ' 物流园党支部 ', floating, namesInflow }
  expect(savedFields(copy as Parameters<typeof savedFields>[0]).InflowOganizName).toBe(saved)
})

const COMPLETE = {
  PartyMemberName: '钱七',
  Gender: '男',
  NationName: '汉族',
  Mobile: '13700000000',
  IdCard: '36010219900618003X',
  PoliticalID: 1,
}

// Several fields may be wrong at once, but only the first check that stops is compared. In the
// second row the blank name therefore wins over the missing gender.
test.each([
  [{}, undefined],
  [{ PartyMemberName: '  ', Gender: '' }, '姓名不能为空，请填写！'],
  [{ PartyMemberName: '钱 ' }, '姓名不正确，请重填！'],
  [{ NationName: '', Mobile: '' }, '民族不能为空，请选择！'],
  [{ Mobile: '23700000000' }, '手机号码有误，请重填！'],
  [{ IdCard: '3601021990061800' }, '身份证有误，请重填！'],
  [{ PoliticalID: '' }, '政治面貌不能为空，请选择！'],
])('a new member with %j is stopped by %s', (changes, text) => {
  expect(newMemberChecks({ ...COMPLETE, ...changes }).find(([stops]) => stops)?.[1]).toBe(text)
})

test('an introduction is shown as plain text', () => {
  // Ordinary spaces, `&nbsp;` and line breaks go as well as the tags, so a text with nothing but a
  // picture comes out empty.
  expect(delHtmlTag('<p>党建 引领&nbsp;振兴</p>\n')).toBe('党建引领振兴')
  expect(delHtmlTag('<p>&nbsp; <img src="a.jpg"></p>')).toBe('')
})

test('a phone has one pending verification of each kind, and an empty phone finds and removes none', async () => {
  // Saving '1' again drops its first entry and appends the new one, so 'a' goes and 'e' comes
  // last. The two empty phones replace nothing, which leaves b, c, d, e.
  for (const [Mobile, NewMobile] of [
    ['1', 'a'],
    ['', 'b'],
    ['2', 'c'],
    ['', 'd'],
    ['1', 'e'],
  ] as const)
    await saveCachePartyMember({ Mobile, NewMobile }, PHONE_CHANGE)
  await removeCachePartyMemberByMobile('', PHONE_CHANGE)
  // This removal is for the other kind, so the phone change stored for '1' has to survive it.
  await removeCachePartyMemberByMobile('1', NEW_MEMBER)

  expect((await getCachePartyMemberList(PHONE_CHANGE)).map(({ NewMobile }) => NewMobile).join('')).toBe(
    'bcde',
  )
  expect(await getCachePartyMemberByPhoneNumber('', PHONE_CHANGE)).toBeUndefined()
  expect(await getCachePartyMemberByPhoneNumber('1', NEW_MEMBER)).toBeUndefined()
  // Removing from a kind with nothing stored still writes an empty list under that kind's key.
  expect(secrets.get('TAG_PARTYMEMBER_CHECK_CODE')).toEqual([])
})
