/*
 * Tries `fetchCode` with code that rejects with the same error each time.
 */
import { expect, test, vi } from 'vitest'
import { fetchCode } from './pages'

test('the error of code that has arrived and throws is reported, and nobody waits for it to come', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  vi.stubGlobal('fetch', async () => new Response('<div id="app"></div>'))
  const error = new Error('x is not defined')
  const load = vi.fn().mockRejectedValue(error)
  expect(await fetchCode(load)).toEqual({ ok: false, reason: 'lost' })
  expect(report).toHaveBeenCalledExactlyOnceWith(error)
  // The second rejection brings the same error object, so `fetchCode` stops there rather than
  // going through its pauses.
  expect(load).toHaveBeenCalledTimes(2)
})
