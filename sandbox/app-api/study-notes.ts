/*
 * Accepts a study note once its required fields are there, without keeping it.
 */
import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'

export const routes: Routes = {
  'api/v1/studyexperience/save': (call) => {
    call.need('newsTitle', 'newsContent', 'siteId')
    return backend()
  },
}
