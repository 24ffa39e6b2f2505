/*
 * Checks the conversion to GCJ-02 inside and outside China, and that stored pairs are read in
 * either order.
 */
import { expect, it } from 'vitest'
import { storedPoint, toGcj02 } from './coordinates'

it.each([
  ['in China', { lng: 116.404, lat: 39.915 }, { lng: 116.410244, lat: 39.916404 }],
  ['abroad', { lng: 2.3522, lat: 48.8566 }, { lng: 2.3522, lat: 48.8566 }],
])('converts a position %s', (_where, position, onMap) => {
  const { lng, lat } = toGcj02(position)
  // Five digits allow a deviation of less than 0.000005 degrees, about half a metre.
  expect(lng).toBeCloseTo(onMap.lng, 5)
  expect(lat).toBeCloseTo(onMap.lat, 5)
})

it.each([
  ['27.1', '114.9', { lng: 114.9, lat: 27.1 }],
  ['114.9', '27.1', { lng: 114.9, lat: 27.1 }],
  ['30', '30', { lng: 30, lat: 30 }],
  ['null', '114.9', undefined],
])('reads the stored pair %s, %s', (one, other, point) => {
  expect(storedPoint(one, other)).toEqual(point)
})
