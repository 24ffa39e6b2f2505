/*
 * Sends a chosen poster back to the activity form, and opens an activity in its own window or, for
 * a sample, in the one that branch news uses.
 */
import { isSet } from '@/core/flags'
import type { PageWindow } from '@/runtime/window'
import { openSample } from '@/subjects/branchNews/windows'
import { type Poster, getThemePic } from './events'
import type { Activity } from './records'

/** The form's window, to which the choosers send what was chosen. */
export const ACTIVITY_FORM = 'party/activities/party_zzhd_fabu'

export function answerWithPoster(win: PageWindow, poster: Poster) {
  win.fire(ACTIVITY_FORM, getThemePic, poster)
  win.close()
}

export function openActivity(win: PageWindow, { Guid, ContentUrl, IsExample }: Activity) {
  // A sample is opened with its ContentUrl, an ordinary activity with its guid alone.
  if (isSet(IsExample)) openSample(win, { Guid, NewsType: '', ContentUrl })
  else win.open('party/activities/activity_detail', { guid: Guid })
}
