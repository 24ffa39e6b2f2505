/*
 * Acknowledges a signed-in user's study record once its classroom and time are given, without
 * storing it.
 */
import type { Routes } from '../frame/call'
import { done } from '../frame/replies'
import { signedIn } from '../frame/rights'

export const routes: Routes = {
  '/moru/v1/put/partymeber/study/record': (call) => {
    signedIn(call)
    call.need('RecordEntity[ClassroomGuid]', 'RecordEntity[StudyTime]')
    return done
  },
}
