/*
 * Checks how plan hours are rounded and which refusal comes first.
 */
import { expect, test } from 'vitest'
import { hoursOf, planChecks } from './planRules'

const plan = {
  theme: '党务',
  start: '2026-03-02 09:00',
  end: '2026-03-02 10:20',
  period: '半天',
  address: '党校',
}

// The base plan lasts 80 minutes: 8000 / 60 rounds to 133, which gives 1.33.
test.each([
  [{}, '1.33'],
  [{ end: '2026-03-02 10:30' }, '1.5'],
  [{ end: '2026-03-03 09:00' }, '24'],
  [{ start: '' }, undefined],
  [{ end: '' }, undefined],
])('with %j a plan has %s hours', (change, hours) => {
  expect(hoursOf({ ...plan, ...change })).toBe(hours)
})

// Several rows break two fields at once to pin the order of the checks; 31 characters is one above
// the limit.
test.each([
  [{ theme: 'a>b<c' }, undefined],
  [{ theme: 'a<b>c', period: '' }, '培训主题不能为空且不能含有特殊字符'],
  [{ end: '', period: '' }, '开始时间或结束时间有误'],
  [{ period: '', address: '' }, '培训学时不能为空'],
  [{ address: '<>' }, '培训地点不能为空且不能含有特殊字符'],
  [{ address: '路'.repeat(31) }, '培训地点字数过长,请重新输入!'],
])('with %j the first refusal is %s', (change, text) => {
  expect(planChecks({ ...plan, ...change }).find(([stops]) => stops)?.[1]).toBe(text)
})
