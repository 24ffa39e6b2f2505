import { mayHaveToken } from '@/core/ownServices'
import type { Bases } from '@/core/services'
import { liesUnder } from '@/runtime/address'
import type { PageWindow } from '@/runtime/window'

// Where a column's address leads. Only its beginning decides: the rest may contain other addresses.

const APP_PAGE = /^(?:\.{1,2}\/)*_app\/([\w-]+(?:\/[\w-]+)*)(?:\.html)?$/

/** The page that an address like `_app/party/ztdr/ztdr_parent` names. */
export const appPageOf = (address: string) => APP_PAGE.exec(address)?.[1]

type Browser = 'public/webview' | 'public/webview_native' | 'public/webview_notitle_main'

/** Opens an outside page. An entry without an address isn't ready yet. */
export function openSite(
  win: PageWindow,
  mytitle: string,
  myurl?: string | null,
  { page = 'public/webview', id }: { page?: Browser; id?: string } = {},
) {
  if (myurl) win.open(page, { mytitle, myurl }, { id })
  else win.toast('敬请期待！')
}

/** Opens a customised column: a page of the app, of the platform's mobile site (with its own title bar) or the web. */
export function toCustomization(win: PageWindow, { MORU_WAP_URL }: Bases, name: string, address: string) {
  const appPage = appPageOf(address)
  if (appPage) return win.openByPath(appPage)
  const page = liesUnder(address, MORU_WAP_URL) ? 'public/webview_notitle_main' : 'public/webview'
  openSite(win, name, address, { page, id: address })
}

/** Adds the user's token to a page of the platform's mobile site. Nothing else must get it. */
export function withUser(address: string, bases: Bases, token = '') {
  if (!mayHaveToken(address, /^/, (page) => liesUnder(page, bases.MORU_WAP_URL))) return address
  const url = new URL(address)
  const fields = { token, partyurl: bases.GUDO_API_URL, v: String(Math.random()) }
  for (const [name, value] of Object.entries(fields)) url.searchParams.set(name, value)
  return url.href
}
