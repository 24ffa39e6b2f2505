/*
 * Opens the windows of the points pages, so that their paths and extras are kept in one place.
 */
import { cache } from '@/runtime/stores'
import type { PageWindow } from '@/runtime/window'
import { TAG_SCORE_APPLY_TYPE_INFO } from './constants'
import type { EvaluationExtras } from './records'
import { SELF, type Stage } from './stages'

export const openPointsHome = (win: PageWindow) => win.open('party/party_v2/score/score_index')

export function openStage(win: PageWindow, stage: Stage) {
  // Stored as text before either window opens. The self evaluation window gets no `ScoreType`, so
  // the stage reaches it only through this entry.
  cache.set(TAG_SCORE_APPLY_TYPE_INFO, String(stage.code))
  if (stage === SELF) win.open('party/party_v2/score/pannel/myapply_score_index')
  else win.open('party/party_v2/score/pannel/pannel_score', { ScoreType: stage.code })
}

export const openEvaluation = (win: PageWindow, extras: EvaluationExtras) =>
  win.open('party/party_v2/score/pannel/score_apply_fabu', extras)
