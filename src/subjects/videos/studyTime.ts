import { watch } from 'vue'
import { useRecovery } from '@/components/recovery'
import { NO_NETWORK } from '@/core/messages'
import { outbox } from '@/core/outbox'
import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { readBases } from '@/core/services'
import { settings } from '@/core/settings'
import { type Fields, request } from '@/runtime/request'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { usePointsTasks } from '@/subjects/points/tasks'
import { beBack } from './events'
import type { CoursewarePlayer } from './player'
import { LEAST_SECONDS, type ViewingSpan, remoteEduRecord, secondsOf, studyRecord } from './studyRecords'

/** Storage key: how many seconds the user has watched in all. */
const TOTAL = 'user_cache_wspLearnTime'
/** Storage key: the time being watched, saved every few seconds so that it isn't lost when the app is closed. */
const OPEN_SPAN = 'user_cache_openViewingSpan'
/**
 * Storage key: until when the time has been counted. Another browser tab may have counted a span that is still
 * running.
 */
const COUNTED_UNTIL = 'user_cache_viewingCountedUntil'
const KEEP_EVERY = 5000
const SECONDS_FOR_POINTS = 180
const VIDEO_STUDY = 12

const toBranch = outbox<Fields>(
  'user_cache_studyRecords',
  (record, Token) =>
    request(`${readBases().GUDO_API_URL}/moru/v1/put/partymeber/study/record`, {
      form: { ...record, Token, format: 'json' },
      keepalive: true,
    }),
  { neverTwice: true },
)

const toRemoteEducation = outbox<object>(
  'user_cache_remoteEduRecords',
  (json) =>
    request(settings().outside.YJPT_SAVERECORD_URL, {
      json,
      headers: { 'Content-Type': 'application/json' },
      timeout: 10_000,
      keepalive: true,
    }),
  { neverTwice: true },
)

function resend() {
  void toBranch.resend()
  void toRemoteEducation.resend()
}

function useRecordMaking() {
  const { forPoints } = usePointsTasks()

  return function makeRecords(whole: ViewingSpan) {
    cache.remove(OPEN_SPAN)
    if (!getUserEntity()) return
    const counted = Number(cache.get(COUNTED_UNTIL)) || 0
    // If that time lies in the future, the clock has been set back, and it is ignored.
    const span = counted <= Date.now() ? { ...whole, start: Math.max(whole.start, counted) } : whole
    if (span.end <= span.start) return
    cache.set(COUNTED_UNTIL, span.end)
    const total = (Number(cache.get(TOTAL)) || 0) + secondsOf(span)
    cache.set(TOTAL, total)
    if (total >= SECONDS_FOR_POINTS) void forPoints(VIDEO_STUDY)
    if (secondsOf(span) < LEAST_SECONDS) return
    void toBranch.post(studyRecord(span))
    const member = getPartyMemberInfo()
    if (member) void toRemoteEducation.post(remoteEduRecord(span, member))
  }
}

/** Sends the records that a closed app or a lost connection has left behind, now and whenever the network is back. */
export function useStudyLeftovers() {
  const makeRecords = useRecordMaking()
  resend()
  const left = cache.get<ViewingSpan>(OPEN_SPAN)
  if (left?.video) makeRecords(left)
  useRecovery(() => NO_NETWORK, resend)
}

/**
 * Counts the time spent with the player's videos. With `untilLeft` it counts until the page is left, in whatever
 * way.
 */
export function useStudyTime(player: CoursewarePlayer, untilLeft: boolean) {
  const win = useWindow()
  const makeRecords = useRecordMaking()
  let span: Omit<ViewingSpan, 'end'> | undefined
  useStudyLeftovers()

  function keep() {
    if (span && getUserEntity()) cache.set(OPEN_SPAN, { ...span, end: Date.now() })
  }

  function begin() {
    const { video, current } = player
    span = video && { video, column: current.column, start: Date.now() }
  }

  /** Records the time so far, and begins a new span. */
  function cut() {
    if (span) makeRecords({ ...span, end: Date.now() })
    begin()
  }

  watch(
    () => player.video?.id,
    () => {
      cache.remove(OPEN_SPAN)
      begin()
    },
  )
  if (untilLeft) {
    win.every(KEEP_EVERY, keep)
    win.onPaused(keep)
    win.on(beBack, cut)
  }
  return { cut }
}
