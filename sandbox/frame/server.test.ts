/*
 * Starts `handle` behind a real HTTP server and tests it from outside with fetch, so that cookies,
 * headers and open connections count too. The tests share one server and one map of worlds; what
 * keeps them apart is that each visitor has its own cookie. Tests steer their world through
 * `/control/` addresses and then look at what the services answer.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { handle } from './server'

const worlds = new Map()
/**
 * A request that `handle` passes on, because it lies outside `/sandbox`, ends with the text "app".
 */
const server = createServer((req, res) => void handle(req, res, () => res.end('app'), worlds))
let origin = ''

beforeAll(async () => {
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await new Promise<void>((done) => server.listen(0, done))
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => {
  // Ends connections that are still open, so that closing doesn't wait for them.
  server.closeAllConnections()
  server.close()
})

/** A browser context: it keeps its cookie. */
function visitor() {
  let cookie = ''
  const ask = async (path: string, init: RequestInit = {}) => {
    const response = await fetch(`${origin}/sandbox${path}`, {
      ...init,
      headers: { ...init.headers, cookie },
    })
    // The first cookie is kept for good. Calls sent in parallel before it arrives would each get a
    // world of their own, so await the first one.
    cookie ||= response.headers.get('set-cookie')?.split(';')[0] ?? ''
    return response
  }
  const json = async (path: string, init?: RequestInit) => (await ask(path, init)).json()
  const tell = (operation: string, data: object) =>
    json(`/control/${operation}`, { method: 'POST', body: JSON.stringify(data) })
  const signIn = async (phone: string): Promise<string> =>
    (await json(`/user-centre/moru/v1/put/user/login?LoginName=${phone}&PassWord=sandbox1&LoginType=0`)).Token
  return { ask, json, tell, signIn }
}

const CODE = '/user-centre/moru/v1/get/sms/validatecode?OperationType=LOGININGVERCODE&Mobile=13800000001'

test('each browser context has a world of its own', async () => {
  const [one, other] = [visitor(), visitor()]
  await one.json(CODE)
  expect(await one.tell('sms', { phone: '13800000001' })).toHaveLength(1)
  expect(await other.tell('sms', { phone: '13800000001' })).toHaveLength(0)
})

test('a fault happens as often as it was set, and a service that never answers holds the connection', async () => {
  const { ask, json, tell } = visitor()
  await tell('fault', { path: 'sms/*code', times: 1, reply: { StateCode: 500, StateInfo: '忙' } })
  expect((await json(CODE)).StateInfo).toBe('忙')
  expect((await json(CODE)).StateCode).toBe(200)
  // Nothing ends this response, so the client has to give up by itself, here after 200 ms.
  await tell('fault', { path: 'sms', never: true })
  await expect(ask(CODE, { signal: AbortSignal.timeout(200) })).rejects.toThrow()
  // Without this, the fault would hold the next call as well.
  await tell('clear', {})
  expect((await json(CODE)).StateCode).toBe(200)
})

test('the world runs on the clock it was given', async () => {
  const { json, tell } = visitor()
  const now = Date.parse('2030-05-01T08:00:00')
  await tell('reset', { now })
  await json(CODE)
  const [{ code, time }] = await tell('sms', {})
  // The clock runs on after the reset, so the time is compared with a tolerance of five seconds.
  expect(Math.abs(time - now)).toBeLessThan(5000)
  await tell('clock', { now: now + 11 * 60_000 })
  const check = `/user-centre/moru/v1/put/sms/validatecode?Mobile=13800000001&ValidateCode=${code}`
  expect((await json(check)).StateInfo).toBe('验证码已过期，请重新获取')
})

test('a reply is wrapped for a callback, whatever the method', async () => {
  const { ask } = visitor()
  const text = await (await ask(`${CODE}&callback=cb_1`)).text()
  expect(text).toMatch(/^cb_1\(\{"StateCode":200.*\}\)$/)
  // The brackets and slashes don't fit the pattern for a callback's name, so the reply stays plain
  // JSON.
  expect(await (await ask(`${CODE}&callback=alert(1)//`)).text()).toMatch(/^\{/)
})

test('an upload is served back, and received fields keep their order', async () => {
  const { ask, json, tell, signIn } = visitor()
  const token = await signIn('13800000005')
  // The fields go in as b, a to show that they aren't sorted on the way. The token, from the
  // address, comes before them.
  const form = new FormData()
  form.append('b', '2')
  form.append('a', '1')
  form.append('FileName', new Blob(['picture'], { type: 'image/jpeg' }), '会议.jpg')
  const path = `/party-branch/moru/v1/post/uploads/stream/img/list?Token=${token}`
  const { EntityListT, StateInfo } = await json(path, { method: 'POST', body: form })
  expect(StateInfo).toBe('成功')
  // `ask` adds the origin and `/sandbox` itself, so only the part behind them is passed on.
  const served = await ask(EntityListT[0].FileUrl.split('/sandbox')[1])
  expect([served.headers.get('content-type'), await served.text()]).toEqual(['image/jpeg', 'picture'])
  const [request] = await tell('requests', { path: 'stream/img' })
  expect(request.fields.map(([name]: [string]) => name)).toEqual(['Token', 'b', 'a'])
  expect(request.files[0].name).toBe('会议.jpg')
})

test('a branch is closed to members of others and to people without a token', async () => {
  const { json, signIn } = visitor()
  const [own, other] = [await signIn('13800000005'), await signIn('13800000013')]
  // This reads through the alias `party-branch-own`, while `remove` uses `party-branch`: both must
  // reach the same data.
  const list = (token: string) =>
    json(`/party-branch-own/moru/v1/get/news/list?Identifer=news_1002&Token=${token}`)
  const [{ Guid }] = (await list(own)).EntityListT
  const remove = (token: string) =>
    json(`/party-branch/moru/v1/delete/information/inforid?Guid=${Guid}&Token=${token}`)
  expect((await list('')).StateCode).toBe(401)
  expect((await remove(other)).StateCode).toBe(403)
  // The permitted removal comes last, because the refused ones need the item to be there still.
  expect((await remove(own)).StateCode).toBe(200)
})
