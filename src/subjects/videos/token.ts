import { parseJson } from '@/core/json'
import { settings } from '@/core/settings'
import { request } from '@/runtime/request'
import { kept } from '@/runtime/stores'
import { perWindow, useWindow } from '@/runtime/window'
import { useVideoEndpoints } from './endpoints'

const MICRO_VIDEO_TOKEN_KEY = 'micro_video_access_token'
const MINUTE = 60_000

/** The app's own access to the courseware service, whoever is signed in. */
export interface CoursewareToken {
  /** When it arrived. */
  time: number
  token: string
  /** Its lifetime in seconds. */
  expires_in?: number
}

/**
 * Whether a token can still be used. It is renewed ten minutes before it expires.
 * If its lifetime is unknown or shorter than that, it is renewed after fifty minutes.
 */
export function isFresh({ time, expires_in }: CoursewareToken, now: number) {
  const remaining = Number(expires_in) * 1000 - 10 * MINUTE
  return now - time <= (remaining > 0 ? remaining : 50 * MINUTE)
}

const storedToken = () => parseJson<CoursewareToken>(kept.get(MICRO_VIDEO_TOKEN_KEY))

export const useCoursewareToken = perWindow(() => {
  const win = useWindow()
  const { MICRO_VIDEO_OAUTH_URL2 } = useVideoEndpoints()
  let fetching: Promise<void> | undefined

  async function fetchToken() {
    const headers = { access_token: settings().tokens.COMMON_TOKEN }
    const answer = await win.whileOpen(
      request(MICRO_VIDEO_OAUTH_URL2, { method: 'POST', headers, again: true }),
    )
    fetching = undefined
    if (!answer.ok || !answer.body.access_token) return
    const { access_token: token, expires_in } = answer.body
    kept.set(MICRO_VIDEO_TOKEN_KEY, JSON.stringify({ time: Date.now(), token, expires_in }))
  }

  /** Renews the token first when it is stale, or is the one that the service has just refused. */
  return async function getMicroVideoToken(refused?: string) {
    const stored = storedToken()
    if (!stored || !isFresh(stored, Date.now()) || stored.token === refused) await (fetching ??= fetchToken())
    return storedToken()?.token ?? ''
  }
})
