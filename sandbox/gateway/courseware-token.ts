/*
 * Hands out random access tokens and keeps for each world when they lapse.
 */
import { randomUUID } from 'node:crypto'
import type { Routes } from '../frame/call'
import { allow } from '../frame/rights'
import { HOUR, seed } from '../frame/world'

/** When each token lapses. */
export const useCoursewareTokens = seed(() => new Map<string, number>())

export const routes: Routes = {
  '/oauth/token': (call) => {
    allow(call, 'COMMON_TOKEN')
    const access_token = randomUUID()
    useCoursewareTokens(call.world).set(access_token, call.world.now() + HOUR)
    // The reply gives seconds, the map a moment in the world's milliseconds: 3,600,000 / 1000 =
    // 3600.
    return { access_token, expires_in: HOUR / 1000 }
  },
}
