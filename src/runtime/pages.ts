import type { Component } from 'vue'
import { isWebAddress } from './address'

/** The props of every page by its path: written from the page files into `.generated/pages.ts`. */
export interface PageFiles {}

/** Pages that others open and that aren't built yet. */
export interface MissingPages {}

export type PagePath = keyof PageFiles | keyof MissingPages

/** What a page takes when it is opened: its props. Those of a missing page can be anything that survives as JSON. */
export type Extras<Path extends PagePath> = Path extends keyof PageFiles ? PageFiles[Path] : object

/** Shown in place of a view whose code can't be fetched. */
export const NO_NETWORK = '当前网络不可用，请检查您的网络设置'

export type PageModule = { default: Component }

/** Web addresses stay whole; of a page's identifier only the core counts: `../public/search.html` is `public/search`. */
export function normalId(id: string) {
  if (isWebAddress(id)) return id
  return id.replace(/^(?:\.{1,2}\/)+/, '').replace(/\.html$/, '')
}

/** A lazy glob import of page files. */
export type PageList = Record<string, () => Promise<PageModule>>

let files: PageList = {}
let more: (() => Promise<{ default: PageList }>) | undefined
let placeholder: (() => Promise<PageModule>) | undefined
const loaded = new Map<string, Component>()

const byPath = (found: PageList): PageList =>
  Object.fromEntries(
    Object.entries(found).map(([file, load]) => [
      file.replace(/^.*?\/pages\//, '').replace(/\.vue$/, ''),
      load,
    ]),
  )

/** `forMissing` stands in for a page that has no file. A page that isn't in `found` is looked for in `others`. */
export function setPages(
  found: PageList,
  forMissing: () => Promise<PageModule>,
  others?: () => Promise<{ default: PageList }>,
) {
  files = byPath(found)
  more = others
  placeholder = forMissing
  loaded.clear()
}

/** The page at once when its code is here already: then it opens without an empty moment. */
export const readyPage = (path: string) => loaded.get(path)

export async function loadPage(path: string) {
  if (!files[path] && more) {
    files = { ...files, ...byPath((await more()).default) }
    more = undefined
  }
  const load = files[path] ?? placeholder
  if (!load) throw new Error(`There is no page ${path}`)
  const page = (await load()).default
  loaded.set(path, page)
  return page
}
