import { type Page, expect } from '@playwright/test'
import type { control } from '../sandbox/control'

// What journeys tell the services to do, and how they read what was sent.

export type Sandbox = ReturnType<typeof control>

/** The fields of each request that the services received at an address, oldest first. */
export const sent = async (sandbox: Sandbox, path: string, { without = [] as string[] } = {}) =>
  (await sandbox.requests(path)).map(({ fields }) =>
    Object.fromEntries(fields.filter(([name]) => !without.includes(name))),
  )

export async function lastSent(sandbox: Sandbox, path: string) {
  const last = (await sent(sandbox, path)).at(-1)
  if (!last) throw new Error(`Nothing was sent to ${path}`)
  return last
}

/** The next request to an address is refused with this text. */
export const refuseOnce = (sandbox: Sandbox, path: string, StateInfo: string, StateCode = 400) =>
  sandbox.fault(path, { reply: { StateCode, StateInfo }, times: 1 })

/** The next request to an address ends in a server error. */
export const failOnce = (sandbox: Sandbox, path: string) => sandbox.fault(path, { status: 500, times: 1 })

/** The next request to an address arrives, but gets its answer only when the function returned is called. */
export async function holdAnswer(sandbox: Sandbox, path: string, reply?: object) {
  await sandbox.fault(path, { held: true, times: 1, reply })
  return () => expect.poll(sandbox.release, `a request to ${path}`).toBeGreaterThan(0)
}

/** The next request to an address does what it asks, but its answer gets lost on the way. */
export const loseAnswer = (page: Page, path: string) =>
  page.route(
    `**/*${path}*`,
    async (route) => {
      await route.fetch()
      await route.abort('connectionreset')
    },
    { times: 1 },
  )

/** The replies of an address have null in place of a text or a flag that is 0, as from a service that never set them. */
export const neverSet = (page: Page, path: string, ...fields: string[]) =>
  page.route(`**/${path}*`, async (route) => {
    const response = await route.fetch()
    const unset = new RegExp(`"(${fields.join('|')})":(?:0|"[^"]*")(?=[,}])`, 'g')
    const body = (await response.text()).replace(unset, '"$1":null')
    await route.fulfill({ response, body })
  })

/** What a route answers in the place of an outside site. */
export const html = (body: string) => ({ contentType: 'text/html; charset=utf-8', body })

export const SYSTEM_ERROR = '服务器异常，正在修复，您可能需要等待片刻'
