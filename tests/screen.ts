import { type Page, expect } from '@playwright/test'
import type { control } from '../sandbox/control'

// What journeys look at and do most.

/** The window that shows a page, or that has the identifier: tabs of one page differ in it. */
export const shown = (page: Page, name: string) =>
  page.locator(`[data-page="${name}"], [data-window="${name}"]`)

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

export const tap = (page: Page, name: string) => button(page, name).click()

export const toasted = (page: Page, text: string) =>
  expect(page.getByRole('status').getByText(text).last()).toBeVisible()

/** What has just appeared takes no taps yet. A locator's `click` waits by itself; `page.mouse` and `touchscreen` need this. */
export const atRest = (page: Page) => expect(page.locator('.unseen')).toHaveCount(0)

/** The phone's back key. */
export const pressBack = (page: Page) => page.evaluate(() => history.back())

/** The fields of each request that the services received at an address, oldest first. */
export const sent = async (sandbox: ReturnType<typeof control>, path: string) =>
  (await sandbox.requests(path)).map(({ fields }) => Object.fromEntries(fields))
