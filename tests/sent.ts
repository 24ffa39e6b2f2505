import type { Page } from '@playwright/test'
import { control } from '../sandbox/control'

// What journeys hand to the app, and what it sends on.

/** The fields of each request to an address, the oldest first. */
export const sent = async (page: Page, path: string) =>
  (await control(page).requests(path)).map(({ fields }) => Object.fromEntries(fields))

export const PHOTO = 'sandbox/pictures/room-1.jpg'

/** Answers the phone's own chooser, which `opener` brings up. */
export async function handOver(page: Page, opener: () => Promise<unknown>, file: string) {
  const chooser = page.waitForEvent('filechooser')
  await opener()
  await (await chooser).setFiles(file)
}
