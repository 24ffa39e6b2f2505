import type { Call, Routes } from './call'

/** Other names of services. The addresses in a user's own record use them, and lead to the same data. */
const ALIASES: Record<string, string> = {
  'party-branch-own': 'party-branch',
  'documents-own': 'documents',
  'user-centre-test': 'user-centre',
}

interface Route {
  file: string
  pattern: RegExp
  handler: (call: Call) => object | Promise<object>
}

/** Every file in a service's folder that exports `routes`. */
const modules = import.meta.glob<{ routes?: Routes }>(
  ['../*/*.ts', '!../{frame,seed}/*.ts', '!../**/*.test.ts'],
  {
    eager: true,
  },
)

const exact = new Map<string, Route>()
const patterns: Route[] = []

/** Addresses that two files define. The first definition is used; a unit test reports the others. */
export const clashes: string[] = []

for (const [file, { routes = {} }] of Object.entries(modules)) {
  const service = file.split('/')[1]
  for (const [path, handler] of Object.entries(routes)) {
    const address = `/${service}/${path.replace(/^\//, '')}`
    const taken = exact.get(address)
    if (taken) {
      clashes.push(`${address} stands in ${taken.file} and in ${file}`)
      continue
    }
    const pattern = new RegExp(`^${address.replace(/[.*+?]/g, '\\$&').replace(/:(\w+)/g, '(?<$1>[^/]+?)')}$`)
    const route = { file, pattern, handler }
    exact.set(address, route)
    if (address.includes(':')) patterns.push(route)
  }
}

export const addresses = () => [...exact.keys()].sort()

export function findRoute(path: string) {
  const service = path.split('/')[1] ?? ''
  const address = path.replace(service, ALIASES[service] ?? service)
  const route = exact.get(address) ?? patterns.find((one) => one.pattern.test(address))
  if (!route) return undefined
  return { handler: route.handler, params: { ...route.pattern.exec(address)?.groups } }
}
