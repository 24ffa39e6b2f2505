/*
 * Drives `request` against a faked `fetch` and checks both what goes out (address, fields,
 * forwarding, the name in `Idempotency-Key`) and how replies and failures come back. `unwrap` and
 * `masked` are also tested alone. What `routeRequests` and `identifyRequests` set outlasts a test,
 * so a test that calls them puts back a plain setting itself.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { masked } from './log'
import { identifyRequests, request, routeRequests, unwrap } from './request'

const sent = vi.fn<typeof fetch>()
// `sent` is shared, so its calls and prepared replies are cleared first.
beforeEach(() => vi.stubGlobal('fetch', sent.mockReset()))
afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/**
 * Each call gets this same response, whose body can be read only once: a test that sends several
 * requests needs a fresh one each time.
 */
const replies = (text: string, status = 200) => sent.mockResolvedValue(new Response(text, { status }))

// The second case has a `);` inside a string, which must not end the wrapper.
test.each([
  ['reply({"StateCode":200})', { StateCode: 200 }],
  ['/**/ jQuery123.cb ( {"a":"(x);"} ) ;\n', { a: '(x);' }],
  ['{"StateCode":200}', { StateCode: 200 }],
])('a wrapped reply is unwrapped: %s', (text, value) => {
  expect(JSON.parse(unwrap(text))).toEqual(value)
})

test.each([
  'reply((globalThis.hacked = 1, {}))',
  'globalThis.hacked = 1; reply({})',
  '<script>hacked = 1</script>',
])('a reply that is a script is not run: %s', async (text) => {
  replies(text)
  const answer = await request('https://service.example/list', { wrapped: true })
  expect(answer).toMatchObject({ ok: false, reason: 'unreadable' })
  // Had the text been run, it would have left this global behind.
  expect(globalThis).not.toHaveProperty('hacked')
})

test.each([
  ['undefined/moru/v1/get/list?Token=s1', 'undefined/moru/v1/get/list'],
  ['https://api example/list?Token=s1', 'https://api example/list'],
  ['javascript:alert(1)', 'javascript:alert(1)'],
  ['file:///etc/passwd', 'file:///etc/passwd'],
  ['http:///list', 'http:///list'],
  ['', undefined],
  ['?Token=s1', undefined],
  [undefined as unknown as string, undefined],
])('an address without a service sends nothing, and the console names it: "%s"', async (address, named) => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  expect(await request(address)).toMatchObject({ ok: false, reason: 'unsent' })
  expect(sent).not.toHaveBeenCalled()
  // The console gets the address without its query, which can hold a token. With nothing left of
  // it, nothing is told.
  expect(told.mock.calls).toEqual(named ? [[expect.any(String), named]] : [])
  told.mockRestore()
})

test('fields go out in their order, absent ones not at all', async () => {
  replies('reply({})')
  await request('https://service.example/list?format=json', {
    query: { Token: undefined, b: 1, a: '中&文', c: '' },
    wrapped: true,
  })
  // An empty text still goes out as `c=`; the undefined `Token` is dropped.
  const [address] = sent.mock.calls[0]!
  expect(address).toBe(
    'https://service.example/list?format=json&b=1&a=%E4%B8%AD%26%E6%96%87&c=&callback=reply',
  )
})

test('a forwarder takes the whole address, the query included', async () => {
  replies('{}')
  routeRequests((address) => `https://app.example/forward?to=${encodeURIComponent(address)}`)
  await request('https://service.example/list', { query: { Token: 't', PageIndex: 1 } })
  // Back to sending directly before the checks, so that a failing one leaves no forwarder to later
  // tests.
  routeRequests((address) => address)
  const sentTo = new URL(String(sent.mock.calls[0]![0]))
  expect(sentTo.origin + sentTo.pathname).toBe('https://app.example/forward')
  // `get` decodes once. An inner `&` that wasn't encoded would have cut `PageIndex` off into a
  // field of the forwarder's own address.
  expect(sentTo.searchParams.get('to')).toBe('https://service.example/list?Token=t&PageIndex=1')
})

test('what is sent has a name for the forwarder alone, and keeps it only when the connection has broken', async () => {
  vi.useFakeTimers()
  // Gives the name sent with each `fetch` of one request, null for none. `mockClear` forgets the
  // calls but keeps the prepared replies, and the faked timers run through waits between tries.
  const names = async (...options: Parameters<typeof request>) => {
    sent.mockClear()
    const answer = request(...options)
    await vi.runAllTimersAsync()
    await answer
    return sent.mock.calls.map(([, init]) => (init!.headers as Headers).get('Idempotency-Key'))
  }
  const pay = 'https://service.example/pay'
  sent.mockImplementation(async () => new Response('{}'))
  expect(await names(pay)).toEqual([null])

  routeRequests((address) => `https://app.example/forward/${encodeURIComponent(address)}`)
  expect(await names(pay, { again: true })).toEqual([null])
  const [first] = await names(pay)
  expect(first).toMatch(/^\w{32}$/)
  expect(await names(pay)).not.toEqual([first])

  // Only the first try breaks; the second gets the reply set above. Both must carry one name, or a
  // forwarder couldn't tell the repeat from a new request.
  sent.mockRejectedValueOnce(new TypeError('network'))
  const [lost, repeated] = await names(pay, { again: true, named: true })
  expect(repeated).toBe(lost)

  // The forwarder would answer with the refusal again.
  let ended = true
  // `renewed` answers true once and false from then on, so the request is sent again only once.
  identifyRequests({ known: (options) => options, renewed: async () => ended && !(ended = false) })
  const [refused, renewed] = await names(pay)
  expect(renewed).toMatch(/^\w{32}$/)
  expect(renewed).not.toBe(refused)

  identifyRequests({ known: (options) => options, renewed: async () => false })
  routeRequests((address) => address)
})

test('the debug log hides what opens an account, and keeps the rest readable', () => {
  // `Remark` has a harmless name, so its 19 digits must be found by `LONG_NUMBER`, which allows
  // single spaces between them.
  const secrets = {
    Token: 's1',
    ValidateCode: 's2',
    SelfInfo: { UserSig: 's3' },
    IDCard: 's4',
    PassWord: 's5',
    BankCard: 's6',
    CardNumber: 's7',
    PublicAccount: 's8',
    Remark: '转入6200 0000 0000 0000 017',
  }
  const text = masked({ StateCode: 200, EntityT: { ...secrets, OrganizCode: '36.1' } })
  expect(text).not.toMatch(/s\d|0000/)
  expect(text).toContain('"StateCode":200')
  expect(text).toContain('"OrganizCode":"36.1"')
})

test('nothing in a reply is null, however deep it lies, and what only reads so stays', async () => {
  replies(
    'reply({"EntityListT":[null,{"Files":[ null ],"Title":null,"Text":"a: null"},null],"Counts":[0,null,""],"EntityT" : null})',
  )
  const answer = await request<object>('https://a.example/', { wrapped: true })
  // Strict, since `toEqual` would also accept a `Title` left as undefined.
  expect(answer.ok && answer.body).toStrictEqual({
    EntityListT: [{ Files: [], Text: 'a: null' }],
    Counts: [0, ''],
  })
})

test.each(['null', 'reply(null)', ''])('a reply without anything in it is a failure: "%s"', async (text) => {
  replies(text)
  expect(await request('https://a.example/', { wrapped: true })).toMatchObject({ reason: 'unreadable' })
})

test('an error status, a broken line and a time-out are told apart', async () => {
  replies('down', 503)
  expect(await request('https://a.example/')).toMatchObject({ reason: 'refused', status: 503, text: 'down' })

  sent.mockRejectedValue(new TypeError('network'))
  expect(await request('https://a.example/')).toMatchObject({ reason: 'unreachable' })

  vi.useFakeTimers()
  // This `fetch` never answers and fails only when its signal is aborted, so the time-out has to
  // abort it.
  sent.mockImplementation(
    (_address, options) =>
      new Promise((_answer, refuse) => options!.signal!.addEventListener('abort', () => refuse(new Error()))),
  )
  const slow = request('https://a.example/', { timeout: 5000 })
  // The clock moves before anything is awaited, so the timer must already run when `request`
  // returns its promise.
  vi.advanceTimersByTime(5000)
  expect(await slow).toMatchObject({ reason: 'timeout' })
})
