/*
 * Serves a theme day's share page; its body is passed as markup, so branch and place are escaped
 * first.
 */
import type { Routes } from '../frame/call'
import { escapeHtml, htmlPage } from '../frame/html'
import { themeDay } from '../party-branch/theme-day-record'

export const routes: Routes = {
  '/share/ztdr/detail.html': (call) => {
    const { title, branch, place } = themeDay(call)
    return htmlPage(title, `<p>${escapeHtml(`${branch.OrganizShortName} · ${place}`)}</p>`)
  },
}
