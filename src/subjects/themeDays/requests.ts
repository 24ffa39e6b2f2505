import { type ActionSteps, useAction } from '@/components/action'
import type { FailedPage, RowsPage } from '@/components/pagedList'
import { NO_NETWORK, SYSTEM_ERROR } from '@/core/messages'
import type { Coded, StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Answer } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useThemeDayEndpoints } from './endpoints'

export const PageSize = 10

/** Theme days tell every lost request so, with or without a network. */
export const UNANSWERED: FailedPage = { ok: false, placeholder: SYSTEM_ERROR }

/** The lists of theme days take their rows whatever the state code says. */
export function pageOf<Row>(answer: Answer<StateReply<unknown, Row>>): RowsPage<Row> | FailedPage {
  if (!answer.ok) return UNANSWERED
  const rows = Array.isArray(answer.body.EntityListT) ? answer.body.EntityListT : []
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
  const win = useWindow()
  return useAction<Body, Input>({
    failed: (text) => win.toast(text === NO_NETWORK ? SYSTEM_ERROR : text),
    ...steps,
  })
}
