/*
 * Checks that addresses are compared as parsed: `/wap/../other` becomes `/other`, and what stands
 * before an `@` is no host but user information.
 */
import { expect, test } from 'vitest'
import { liesUnder } from './address'

test.each([
  ['https://m.example.org/wap', true],
  ['https://m.example.org/wap/news?id=1', true],
  ['https://m.example.org/wap-other', false],
  ['https://m.example.org/wap/../other', false],
  ['https://m.example.org.evil.example/wap', false],
  ['https://m.example.org@evil.example/wap', false],
  ['https://evil.example/?to=https://m.example.org/wap', false],
  ['no address', false],
])('%s is on the mobile site: %s', (address, isOn) =>
  expect(liesUnder(address, 'https://m.example.org/wap')).toBe(isOn),
)
