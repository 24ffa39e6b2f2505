/*
 * Builds titled sections of entries, each carrying the function that opens it. Sign-in and roles
 * are checked when an entry is opened, so a sign-in after the list was built still counts. The
 * `hidden` flags are worked out once, when `useMoreColumns` runs, and stay as they were until it
 * runs again.
 */
import type { IconName } from '@/components/icons'
import { getUserEntity } from '@/core/records'
import { isPartyer } from '@/core/roles'
import type { PagePath } from '@/runtime/pages'
import { useWindow } from '@/runtime/window'
import { useGates } from '@/subjects/account/gates'
import { WSY_BOOK_NEWS } from '@/subjects/education/constants'
import { openMeetings } from '@/subjects/meetings/windows'
import { openPointsHome } from '@/subjects/points/windows'
import { type Column, columns } from './catalogue'
import { useOpeningByRole } from './rights'

export interface Entry {
  label: string
  icon: IconName
  /** In place of the icon. */
  picture?: string
  open: () => void
  hidden?: boolean
}

/** All columns by section, for those who don't want to go through the tabs. */
export function useMoreColumns() {
  const win = useWindow()
  const gates = useGates()
  const openPageByRole = useOpeningByRole()
  // The gate must come first: if it gives a falsy result, `&&` stops there and no page is opened.
  const openPageByUserLogin = (page: PagePath) => gates.signedIn() && win.openByPath(page)
  const toShyk = () => gates.signedIn() && openMeetings(win)
  const toPartyScore = () => gates.signedIn() && openPointsHome(win)
  const toNewYorkList = () =>
    win.open('party/party_v2/micro_party_newyork/newyork_reder_top_list_main', { classid: WSY_BOOK_NEWS })
  const toWorkroom = () => win.open('party/party_v2/work_room/work_room_main')

  // `points` and `meetings` have '' as their address and don't fit this type, so the compiler
  // keeps them out of `byRole` and `signedIn`. They need `entry` with an opener of their own.
  type Opened = Column & { ColumnUrl: PagePath }
  const entry = ({ ColumnName: label, icon }: Column, open: () => void): Entry => ({ label, icon, open })
  // No roles are passed on, so both count as 0, which is also what the three columns opened this
  // way have in the catalogue.
  const byRole = (column: Opened) => entry(column, () => openPageByRole(column.ColumnUrl))
  const signedIn = (column: Opened) => entry(column, () => openPageByUserLogin(column.ColumnUrl))

  const sections: { title: string; entries: Entry[] }[] = [
    { title: '资讯', entries: [byRole(columns.headlines), byRole(columns.newspaper)] },
    {
      title: '党务',
      entries: [
        { ...entry(columns.points, toPartyScore), hidden: !isPartyer() },
        signedIn(columns.openness),
        entry(columns.meetings, toShyk),
        signedIn(columns.documents),
        signedIn(columns.activities),
        signedIn(columns.votes),
        byRole(columns.lessons),
        { label: '微书苑', icon: 'book', open: toNewYorkList },
        signedIn(columns.tests),
        { label: '党代表', icon: 'user', open: toWorkroom, hidden: !getUserEntity()?.Token },
      ],
    },
  ]
  return sections
}
