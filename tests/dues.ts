import type { Page } from '@playwright/test'
import { expect, test } from './journey'
import { tap } from './screen'

// What the journeys of cards and dues share.

/** Three months behind, with a bound card. */
export const DEBTOR = '13800000014'

/** The dialog that has this text is answered. */
export async function answer(page: Page, text: string, button = '确定') {
  await expect(page.getByText(text)).toBeVisible()
  await tap(page, button)
}

export function playInJune2016() {
  test.beforeEach(async ({ page, sandbox }) => {
    const now = Date.parse('2016-06-15T10:20:00+08:00')
    await sandbox.reset({ now })
    await page.clock.setSystemTime(now)
  })
}
