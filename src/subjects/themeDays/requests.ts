import { type ActionSteps, useAction } from '@/components/action'
import type { FailedPage } from '@/components/failure'
import { type RowsPage, pageOf } from '@/components/pagedList'
import { type Coded, type StateReply, judgedByRows } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { UNREACHABLE, failedWith } from '@/subjects/meetings/requests'
import { useThemeDayEndpoints } from './endpoints'

export const PageSize = 10

/** Reads a page of theme days. If there are rows they count, whatever the state code says. */
export const themeDayPage = <Row>(answer: Answer<StateReply<unknown, Row>>): RowsPage<Row> | FailedPage =>
  answer.ok ? pageOf({ ...answer, body: judgedByRows(answer.body) }, PageSize) : UNREACHABLE

/** All that pages of theme days need to send requests. */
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
