/*
 * Keeps each file of a call that carries the named public token or a user's, and answers in the
 * order sent.
 */
import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { allow } from '../frame/rights'
import { keepFile } from '../frame/uploads'

export const routes: Routes = {
  '/moru/v1/post/egovgudo/uploads/stream/attachment/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    return many(call.files.map((file) => keepFile(call, file)))
  },
}
