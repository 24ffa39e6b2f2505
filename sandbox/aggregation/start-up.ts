/*
 * Acknowledges the app's start with the plain success reply, ignoring the call.
 */
import type { Routes } from '../frame/call'
import { done } from '../frame/replies'

export const routes: Routes = {
  '/v1/post/startup': () => done,
}
