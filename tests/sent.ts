import type { Page } from '@playwright/test'

// What journeys hand to the app.

export const PHOTO = 'sandbox/pictures/room-1.jpg'

/** Answers the phone's own chooser, which `opener` brings up. */
export async function handOver(page: Page, opener: () => Promise<unknown>, file: string) {
  const chooser = page.waitForEvent('filechooser')
  await opener()
  await (await chooser).setFiles(file)
}
