import { expect, test } from 'vitest'
import { appPageOf, liesUnder } from './destinations'

test.each([
  ['_app/party/ztdr/ztdr_parent', 'party/ztdr/ztdr_parent'],
  ['../_app/party/dwgk_list.html', 'party/dwgk_list'],
  ['https://example.org/?from=_app/login', undefined],
  ['//example.org/_app/login', undefined],
  ['_app/../settings.json', undefined],
  ['javascript:_app/login', undefined],
])('%s names the page %s', (address, page) => expect(appPageOf(address)).toBe(page))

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
