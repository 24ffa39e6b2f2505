import { isVqParty } from '@/core/roles'
import type { PageWindow } from '@/runtime/window'

/** The group company's branches have a points home of their own. */
export function openPointsHome(win: PageWindow) {
  const page = isVqParty() ? 'party/party_v2/score_vq/score_index' : 'party/party_v2/score/score_index'
  win.openByPath(page)
}
