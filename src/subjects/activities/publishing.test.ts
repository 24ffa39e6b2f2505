/*
 * Checks which street is taken from a picked place and when a venue's start or end is refused.
 */
import { expect, test } from 'vitest'
import { streetOf } from '@/subjects/places/addresses'
import type { PickedLocation } from '@/subjects/places/records'
import { venueTimes } from './publishing'

test.each([
  ['甲省乙市丙区人民路1号', '人民路1号'],
  ['丙区丙区大道', '丙区大道'],
  ['甲省乙市丙区', '文化广场'],
])('the street of %s is %s', (address, street) => {
  // The name stands in when nothing follows the region, as in the third row.
  const place = { address, name: '文化广场', province: '甲省', city: '乙市', district: '丙区' }
  expect(streetOf(place as PickedLocation)).toBe(street)
})

test.each([
  ['start', '08', '', '开始时间不能小于当前时间！'],
  ['start', '11', '10', '开始时间不能大于结束时间！'],
  ['start', '11', '08', ''],
  ['start', '10', '10', ''],
  ['end', '', '08', '结束时间不能小于当前时间！'],
  ['end', '11', '10', '结束时间不能小于开始时间！'],
  ['end', '10', '10', ''],
] as const)('at a venue at nine, picking the %s of %s to %s: "%s"', (picked, start, end, refusal) => {
  // An hour becomes a time on the same day as the fixed now; an empty one stays empty, like a time
  // not chosen yet.
  const at = (hour: string) => hour && `2026-05-04 ${hour}:00`
  expect(venueTimes(picked, { start: at(start), end: at(end) }, Date.parse('2026-05-04T09:00'))).toBe(refusal)
})
