/*
 * Checks three rules without a page or a service: what a right offers in a member's row, how the
 * street is cut out of a full address, and how the district chooser fills its columns.
 */
import { expect, test } from 'vitest'
import { streetOf } from '@/subjects/places/addresses'
import { areaCodes, areaColumns } from './areas'
import { memberActions } from './right'

// The expected names follow the order of the keys in `memberActions`. Right 2 on another's row
// passes only through the last term of `edit`.
test.each([
  [-1, true, []],
  [0, false, ['write']],
  [1, false, []],
  [1, true, ['read', 'edit']],
  [2, false, ['edit']],
  [2, true, ['read', 'edit']],
])('with right %i and own row %s a member offers %j', (right, own, offered) => {
  expect(Object.entries(memberActions(right, own)).flatMap(([name, on]) => (on ? name : []))).toEqual(offered)
})

// In the second row the city's name returns within the street and must stay there. In the third
// nothing follows the region, so the place's name stands in.
test.each([
  ['甲省乙市丙区中山路1号', '中山路1号'],
  ['甲省乙市丙区乙市大道8号', '乙市大道8号'],
  ['甲省乙市丙区', '人民会堂'],
])('the street of %s is %s', (address, street) => {
  const region = { province: '甲省', city: '乙市', district: '丙区', adcode: '', cityCode: '' }
  expect(streetOf({ name: '人民会堂', address, lat: 1, lng: 1, ...region })).toBe(street)
})

test('the district chooser opens on the present area, and repeats a province without cities in all columns', () => {
  const districts = [
    { adcode: '111', name: '丙区' },
    { adcode: '112', name: '丁区' },
  ]
  // 海省 has no `districts`, so its own name must fill the lower columns too.
  const provinces = [
    { adcode: '200', name: '海省' },
    { adcode: '100', name: '甲省', districts: [{ adcode: '110', name: '乙市', districts }] },
  ]
  const texts = (chosen: string[]) =>
    areaColumns(provinces)(chosen).map((rows) => rows.map(({ text }) => text))

  expect(areaCodes(provinces, { province: '甲省', city: '乙市', district: '丁区', adcode: '' })).toEqual([
    '100',
    '110',
    '112',
  ])
  expect(texts(['100'])).toEqual([['海省', '甲省'], ['乙市'], ['丙区', '丁区']])
  // The codes 110 and 112 belong to the other province and must not matter here.
  expect(texts(['200', '110', '112'])).toEqual([['海省', '甲省'], ['海省'], ['海省']])
})
