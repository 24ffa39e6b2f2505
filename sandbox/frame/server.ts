import { randomUUID } from 'node:crypto'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { readSending } from './body'
import { Call, Refusal, Sent } from './call'
import { control } from './control'
import { takeFault } from './faults'
import { findRoute } from './routes'
import { World } from './world'

const PREFIX = '/sandbox'
const COOKIE = 'sandbox-world'
const MAX_WORLDS = 200
const MAX_REQUESTS = 2000

type Worlds = Map<string, World>

/** Answers requests below `/sandbox`. The reply to a page sets the cookie that tells which world the browser uses. */
export async function handle(req: IncomingMessage, res: ServerResponse, next: () => void, worlds: Worlds) {
  const url = new URL(req.url ?? '/', `http://${req.headers.host ?? 'localhost'}`)
  const inside = url.pathname === PREFIX || url.pathname.startsWith(`${PREFIX}/`)
  let id = new RegExp(`${COOKIE}=([\\w-]+)`).exec(req.headers.cookie ?? '')?.[1]
  // The app compares the phone's date with its server's, which is that of the world.
  const world = worlds.get(id ?? '')
  if (world) res.setHeader('Date', new Date(world.now()).toUTCString())
  if (!inside && !req.headers.accept?.includes('text/html')) return next()
  if (!id) {
    id = randomUUID()
    res.setHeader('Set-Cookie', `${COOKIE}=${id}; Path=/; Max-Age=31536000; SameSite=Lax`)
  }
  if (!inside) return next()
  // The app sends doubled slashes to a few addresses.
  const path = decodeURIComponent(url.pathname.slice(PREFIX.length)).replace(/\/{2,}/g, '/')
  await answer(req, res, url, path, id, worlds)
}

async function answer(
  req: IncomingMessage,
  res: ServerResponse,
  url: URL,
  path: string,
  id: string,
  worlds: Worlds,
) {
  const world = useWorld(worlds, id)
  const { fields, files } = await readSending(req, url.searchParams)
  const record = Object.fromEntries(fields)
  const operation = /^(?:\/control\/(\w+))?\/?$/.exec(path)
  if (operation) {
    const reply = control(world, operation[1] ?? 'page', record, (fresh) => worlds.set(id, fresh))
    return send(res, reply)
  }
  const headers = Object.fromEntries(
    Object.entries(req.headers).map(([name, value]) => [name, String(value)]),
  )
  const received = files.map(({ field, name, type, bytes }) => ({ field, name, type, size: bytes.length }))
  world.requests.push({ path, method: req.method ?? 'GET', fields, files: received, headers })
  if (world.requests.length > MAX_REQUESTS) world.requests.shift()

  const fault = takeFault(world, path)
  if (fault?.never) return
  if (fault?.held) await new Promise<void>((goOn) => world.held.push(goOn))
  if (fault?.delay) await new Promise((done) => setTimeout(done, fault.delay))
  if (fault?.status) return send(res, new Sent('text/plain', 'fault', fault.status))
  if (fault?.text !== undefined) return send(res, new Sent('text/html', fault.text))
  const callback = record.callback
  if (fault?.reply) return send(res, fault.reply, callback)

  const route = findRoute(path)
  if (!route) return send(res, new Sent('text/plain', `No route for ${path}`, 404))
  const base = `${url.origin}${PREFIX}`
  const call = new Call(world, base, path, route.params, record, files, req.headers)
  try {
    const reply = await route.handler(call)
    // Lists include the service's time, by which the app decides on buttons and states.
    send(res, 'EntityListT' in reply ? { ...reply, SystemTime: world.now() } : reply, callback)
  } catch (error) {
    if (error instanceof Refusal) return send(res, { StateCode: error.code, StateInfo: error.info }, callback)
    console.error(`[sandbox] ${path}`, error)
    send(res, new Sent('text/plain', String(error), 500))
  }
}

/** The world that the cookie names. If there are too many, the one unused for the longest time is dropped. */
function useWorld(worlds: Worlds, id: string) {
  const world = worlds.get(id) ?? new World()
  worlds.delete(id)
  worlds.set(id, world)
  if (worlds.size > MAX_WORLDS) worlds.delete(worlds.keys().next().value ?? '')
  return world
}

function send(res: ServerResponse, reply: object, callback?: unknown) {
  const text = (type: string, body: string) => new Sent(`${type}; charset=utf-8`, body)
  const name = typeof callback === 'string' && /^[\w$.]+$/.test(callback) ? callback : ''
  const json = () => JSON.stringify(reply)
  const sent =
    reply instanceof Sent
      ? reply
      : name
        ? text('application/javascript', `${name}(${json()})`)
        : text('application/json', json())
  res.statusCode = sent.status
  res.setHeader('Content-Type', sent.type)
  res.setHeader('Cache-Control', 'no-store')
  res.end(sent.type.startsWith('video/') ? askedRange(res, sent.body) : sent.body)
}

/** Sends the part of a film that was asked for: without that, players can't jump to another place. */
function askedRange(res: ServerResponse, body: Sent['body']) {
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(res.req.headers.range ?? '') ?? []
  if (!from) return body
  const part = body.slice(Number(from), to ? Number(to) + 1 : undefined)
  res.statusCode = 206
  res.setHeader('Content-Range', `bytes ${from}-${Number(from) + part.length - 1}/${body.length}`)
  return part
}
