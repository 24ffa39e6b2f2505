/*
 * Checks that an address names an app page only if `_app/` begins it, after optional dots, and a
 * plain path follows.
 */
import { expect, test } from 'vitest'
import { appPageOf } from './destinations'

test.each([
  ['_app/party/ztdr/ztdr_parent', 'party/ztdr/ztdr_parent'],
  ['../_app/party/dwgk_list.html', 'party/dwgk_list'],
  ['https://example.org/?from=_app/login', undefined],
  ['//example.org/_app/login', undefined],
  ['_app/../settings.json', undefined],
  ['javascript:_app/login', undefined],
])('%s names the page %s', (address, page) => expect(appPageOf(address)).toBe(page))
