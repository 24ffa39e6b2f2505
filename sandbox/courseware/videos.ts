/*
 * Serves single videos and pages of a column's videos, both behind the bearer check of
 * `forBearer`.
 */
import { Sent, type Call, type Routes } from '../frame/call'
import { useCoursewareTokens } from '../gateway/courseware-token'
import { videoById, videosOf } from '../seed/videos'

/**
 * The token map holds the world time at which a token lapses. An unknown token counts as 0, and
 * one that lapses exactly now is already refused with 401.
 */
const forBearer = (answer: (call: Call) => object) => (call: Call) => {
  const token = call.headers.authorization?.replace('Bearer ', '') ?? ''
  const lapses = useCoursewareTokens(call.world).get(token) ?? 0
  return lapses > call.world.now() ? answer(call) : new Sent('text/plain', 'invalid_token', 401)
}

export const routes: Routes = {
  '/tessan-media-resources/rest/courseware/findOne/:id': forBearer((call) => {
    const data = videoById(call, call.params.id)
    // An unknown id is told by the code in the body, not by a refusal.
    return data ? { code: 200, data } : { code: 404 }
  }),
  // Offsets 0 and 1 both ask for the first page.
  '/tessan-media-resources/rest/courseware/findAllByColumnAndTags': forBearer((call) => ({
    rows: call.page(videosOf(call, call.text('columnId')), call.number('offset') || 1, call.number('size')),
  })),
}
