/*
 * Changes one sound vote a little per row, runs the vote checks on it and compares the message of
 * the first check that stops, or undefined if none does. The order of the checks therefore counts:
 * a blank title beside an empty deadline expects the title's message.
 */
import { expect, test } from 'vitest'
import { voteChecks } from './form'

const sound = {
  title: '选址',
  maxItem: 2,
  options: ['甲', ' 乙'],
  description: '说明',
  deadline: '2030-01-01 08:00',
}

test.each([
  [{}, undefined],
  [{ title: '  ', deadline: '' }, '标题不能为空且不能含有特殊字符'],
  [{ title: '甲<乙>' }, '标题不能为空且不能含有特殊字符'],
  [{ title: '甲>乙<丙' }, undefined],
  [{ maxItem: 3, options: ['', ''] }, '投票选项个数不能少于最多可选个数'],
  [{ maxItem: 1, options: ['甲'] }, undefined],
  [{ options: ['甲', ' '] }, '投票选项内容不能为空'],
  [{ description: '<\n>' }, '投票描述不能为空且不能含有特殊字符'],
  [{ deadline: '' }, '截止日期不能为空'],
  [{ deadline: '2020-01-01 08:00' }, '结束时间不能小于当前时间！'],
])('a vote with %j is refused with %s', (change, refusal) => {
  expect(voteChecks({ ...sound, ...change }).find(([stops]) => stops)?.[1]).toBe(refusal)
})
