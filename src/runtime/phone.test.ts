/*
 * Checks what `phone` reads out of a faked `navigator`, which addresses it opens, and what
 * `pathFor` makes of awkward file names. The facts are read at each call, so a test sets its
 * browser first and asks afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { pathFor } from './files'
import { networkConnected, onMobileData, phone } from './phone'

afterEach(() => vi.unstubAllGlobals())

/**
 * Online and without a user agent unless the facts say otherwise: they are spread last.
 */
const browser = (facts: object) => vi.stubGlobal('navigator', { onLine: true, userAgent: '', ...facts })

test.each([
  [
    'Mozilla/5.0 (Linux; Android 13; M2102K1C Build/TKQ1) AppleWebKit/537.36',
    { osName: 'Android', osVersion: '13', model: 'M2102K1C' },
  ],
  [
    'Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36',
    { osName: 'Android', osVersion: '10', model: 'K' },
  ],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4_1 like Mac OS X) AppleWebKit/605.1.15',
    { osName: 'iOS', osVersion: '17.4.1', model: 'iPhone', vendor: 'Apple' },
  ],
  ['Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36', { osName: 'Android', osVersion: '', model: '' }],
])('%s', (userAgent, facts) => {
  browser({ userAgent })
  // Only the listed facts are compared; the random identifier and the screen are left out.
  expect(phone.device()).toMatchObject(facts)
})

// `effectiveType` counts only on a cellular connection, so a bare 3g stays unknown and isn't
// mobile data.
test.each([
  [{ onLine: false, connection: { type: 'wifi' } }, 'none', false, false],
  [{}, 'unknown', true, false],
  [{ connection: { effectiveType: '3g' } }, 'unknown', true, false],
  [{ connection: { type: 'wifi', effectiveType: '4g' } }, 'wifi', true, false],
  [{ connection: { type: 'cellular', effectiveType: 'slow-2g' } }, '2g', true, true],
  [{ connection: { type: 'cellular', effectiveType: '4g' } }, '4g', true, true],
])('the network of %j is %s', (facts, type, connected, mobile) => {
  browser(facts)
  expect([phone.network(), networkConnected(), onMobileData()]).toEqual([type, connected, mobile])
})

test('only web addresses open outside', () => {
  const open = vi.fn()
  vi.stubGlobal('open', open)
  // A web address further inside doesn't make this one.
  expect(phone.openOutside('javascript:alert(1)//http://a.cn')).toBe(false)
  expect(phone.openOutside('https://a.cn')).toBe(true)
  expect(open.mock.calls).toEqual([['https://a.cn', '_blank', 'noopener,noreferrer']])
})

// The pattern allows one slash, the folder's own, and a name that is neither empty nor begins with
// a dot.
test.each(['../../secret', '..\\x', 'a/b.pdf', '', '..', '文件 1.pdf'])(
  'a file named "%s" stays in its folder',
  (name) => expect(pathFor(name, 'documents')).toMatch(/^documents\/[^./\\][^/\\]*$/),
)
