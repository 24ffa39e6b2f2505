import type { Component } from 'vue'
import { isWebAddress } from './address'
import { type Outcome, refused } from './outcome'

/** The props of every page by its path: written from the page files into `.generated/pages.ts`. */
export interface PageFiles {}

export type PagePath = keyof PageFiles

/** What a page takes when it is opened: its props. */
export type Extras<Path extends PagePath> = PageFiles[Path]

export const NO_NETWORK = '当前网络不可用，请检查您的网络设置'

/** Shown in place of a view whose code can't be fetched. */
export const CODE_PROBLEMS = {
  network: NO_NETWORK,
  outdated: '应用已更新，请重新加载',
  lost: '加载失败，请重新加载',
}
export type CodeProblem = keyof typeof CODE_PROBLEMS

export type PageModule = { default: Component }

/** The form of an identifier that windows are found by: `../public/search.html` is `public/search`. */
export function normalId(id: string) {
  if (isWebAddress(id)) return id
  return id.replace(/^(?:\.{1,2}\/)+/, '').replace(/\.html$/, '')
}

/** A lazy glob import of page files. */
export type PageList = Record<string, () => Promise<PageModule>>

let files: PageList = {}
let more: (() => Promise<{ default: PageList }>) | undefined
const loaded = new Map<string, Component>()

const byPath = (found: PageList): PageList =>
  Object.fromEntries(
    Object.entries(found).map(([file, load]) => [
      file.replace(/^.*?\/pages\//, '').replace(/\.vue$/, ''),
      load,
    ]),
  )

/** A page that isn't in `found` is looked for in `others`. */
export function setPages(found: PageList, others?: () => Promise<{ default: PageList }>) {
  files = byPath(found)
  more = others
  loaded.clear()
}

/** The page if its code is loaded already: it can then be drawn at once. */
export const readyPage = (path: string) => loaded.get(path)

/** Nothing when there is no such page: a path can come from data. */
export async function loadPage(path: string) {
  if (!files[path] && more) {
    files = { ...files, ...byPath((await more()).default) }
    more = undefined
  }
  const load = Object.hasOwn(files, path) && files[path]
  if (!load) return undefined
  const page = (await load()).default
  loaded.set(path, page)
  return page
}

/** Loads code that is soon needed, one page at a time, so that the screen stays responsive. */
export async function loadAhead(paths: readonly string[]) {
  for (const path of paths) await loadPage(path).catch(() => {})
}

/** Before each further try at code that got lost on the way. */
const PAUSES = [0, 500, 1000, 2000]

/**
 * Loads code that isn't there from the start: `fetchCode(() => import('./Card.vue'))`. While the server answers, it is
 * asked again for what is missing. Some browsers remember a failure, and get the code only after a reload.
 */
export async function fetchCode<Code>(
  load: () => Promise<Code>,
): Promise<Outcome<{ code: Code }, CodeProblem>> {
  let last: unknown
  for (let failures = 0; ; failures++) {
    try {
      return { ok: true, code: await load() }
    } catch (problem) {
      // The very same error comes back only from code that has arrived, and throws.
      if (problem === last) {
        reportError(problem)
        return refused('lost')
      }
      last = problem
      const reason = await findProblem()
      if (failures >= (reason === 'lost' ? PAUSES.length : 1)) return refused(reason)
    }
    await new Promise((next) => setTimeout(next, PAUSES[failures]))
  }
}

/** The app has been updated when the server's start page begins with another file than the running one. */
async function findProblem(): Promise<CodeProblem> {
  const page = await fetch('/', { cache: 'no-store' })
    .then((answer) => (answer.ok ? answer.text() : ''))
    .catch(() => '')
  if (!page) return 'network'
  const running = document.querySelector('script[data-digest]')?.getAttribute('src') ?? ''
  return page.includes('id="app"') && !page.includes(running) ? 'outdated' : 'lost'
}
