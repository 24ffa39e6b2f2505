import { type ActionSteps, useAction } from '@/components/action'
import { type FailedPage, type RowsPage, pageOf } from '@/components/pagedList'
import type { Coded, StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { UNREACHABLE, failedWith } from '@/subjects/meetings/requests'
import { useThemeDayEndpoints } from './endpoints'

export const PageSize = 10

/** The lists of theme days take their rows whatever the state code says. */
export function themeDayPage<Row>(answer: Answer<StateReply<unknown, Row>>): RowsPage<Row> | FailedPage {
  if (!answer.ok) return UNREACHABLE
  const { EntityListT: rows } = answer.body
  if (!Array.isArray(rows)) return pageOf(answer, PageSize)
  return { rows, ends: rows.length < PageSize }
}

/** The request styles, the addresses and the token, which all pages of theme days need together. */
export const useThemeDayService = () => ({
  ...useRequests(),
  ...useThemeDayEndpoints(),
  Token: useServices().LOGIN_TOKEN,
})

export function useThemeDayAction<Body extends Coded, Input extends unknown[] = []>(
  steps: ActionSteps<Body, Input>,
) {
  return useAction<Body, Input>({ failed: failedWith(useWindow()), ...steps })
}
