import type { Locator } from '@playwright/test'
import { atRest } from './screen'

/** A finger that comes down in the middle of a part of the screen and moves, as a person's does, in steps. `held` runs before it lifts. */
export async function drag(part: Locator, by: { x?: number; y?: number }, held?: () => Promise<unknown>) {
  const page = part.page()
  // Waits until the part has come to rest.
  await atRest(page)
  await part.scrollIntoViewIfNeeded()
  const box = await part.boundingBox()
  if (!box) throw new Error('Nothing to touch')
  const tools = await page.context().newCDPSession(page)
  const start = { x: box.x + box.width / 2, y: box.y + box.height / 2 }
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share = 0) =>
    tools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints:
        type === 'touchEnd' ? [] : [{ x: start.x + (by.x ?? 0) * share, y: start.y + (by.y ?? 0) * share }],
    })
  await touch('touchStart')
  for (let step = 1; step <= 8; step++) await touch('touchMove', step / 8)
  await held?.()
  await touch('touchEnd')
  await tools.detach()
}
