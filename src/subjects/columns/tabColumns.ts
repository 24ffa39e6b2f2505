/*
 * Gives the entries for a tab's id. Those built here check the roles when they are opened, not
 * when the list is made, while the rural ones come ready from `ruralHomes`.
 */
import { CLERK_ROLE, MEMBER_ROLE } from '@/core/roles'
import { useWindow } from '@/runtime/window'
import { ruralHomes } from '@/subjects/rural/windows'
import type { Entry } from './more'
import { useOpeningByRole } from './rights'

/** The columns that belong to one of the older tabs. */
export function useTabColumns(tabId: string): Entry[] {
  const win = useWindow()
  const openPageByRole = useOpeningByRole()
  switch (tabId) {
    case 'party/party_index_box':
      return [
        { label: '党务公开', icon: 'eye', open: () => openPageByRole('party/dwgk_list', 0, MEMBER_ROLE) },
        { label: '三会一课', icon: 'users', open: () => openPageByRole('party/shyk_list', 0, MEMBER_ROLE) },
        {
          label: '文件学习',
          icon: 'document',
          // The platform role comes before the party role. If both are above 0, reaching either
          // one is enough.
          open: () => openPageByRole('party/gwyd_list', CLERK_ROLE, MEMBER_ROLE),
        },
        { label: '两学一做', icon: 'book', open: () => openPageByRole('party/lxyz_list', 0, MEMBER_ROLE) },
        { label: '掌上党校', icon: 'talent', open: () => openPageByRole('party/plus_x_list_head') },
      ]
    case 'service/service_index':
      return ruralHomes(win)
    default:
      // An unknown id gets this one entry, which requires no role.
      return [{ label: '先锋资讯', icon: 'document', open: () => openPageByRole('home/xfzx/xfzx_list_main') }]
  }
}
