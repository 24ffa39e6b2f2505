import type { IconName } from '@/components/icons'
import { getUserEntity } from '@/core/records'
import { isPartyer } from '@/core/roles'
import type { PagePath } from '@/runtime/pages'
import { useWindow } from '@/runtime/window'
import { openSignIn } from '@/subjects/account/windows'
import { WSY_BOOK_NEWS } from '@/subjects/education/constants'
import { openMeetings } from '@/subjects/meetings/windows'
import { openPointsHome } from '@/subjects/points/windows'
import { mayVisit, turnAway } from './rights'

export interface Entry {
  label: string
  icon: IconName
  open: () => void
  hidden?: boolean
}

/** Ways to open a column, each with what stands before it. */
export function useColumns() {
  const win = useWindow()

  function openPageByRole(page: PagePath, RUTZRole = 0, PartyRole = 0) {
    if (mayVisit({ RUTZRole, PartyRole })) win.openByPath(page)
    else turnAway(win)
  }

  function whenSignedIn(open: () => void) {
    if (getUserEntity()) open()
    else openSignIn(win)
  }

  const openPageByUserLogin = (page: PagePath) => whenSignedIn(() => win.openByPath(page))

  const toShyk = () => whenSignedIn(() => openMeetings(win))
  const toPartyScore = () => whenSignedIn(() => openPointsHome(win))
  const toNewYorkList = () =>
    win.open('party/party_v2/micro_party_newyork/newyork_reder_top_list_main', { classid: WSY_BOOK_NEWS })
  const toWorkroom = () => win.open('party/party_v2/work_room/work_room_main')

  return { openPageByRole, openPageByUserLogin, toShyk, toPartyScore, toNewYorkList, toWorkroom }
}

/** All columns by section, for those who don't want to go through the tabs. */
export function useMoreColumns() {
  const { openPageByRole, openPageByUserLogin, toShyk, toPartyScore, toNewYorkList, toWorkroom } =
    useColumns()
  const byRole = (page: PagePath) => () => openPageByRole(page)
  const signedIn = (page: PagePath) => () => openPageByUserLogin(page)

  const sections: { title: string; entries: Entry[] }[] = [
    {
      title: '资讯',
      entries: [
        { label: '先锋头条', icon: 'star', open: byRole('home/xftt/xftt_list_main') },
        { label: '先锋手机报', icon: 'newspaper', open: byRole('home/xfsjb/xfsjb_list_main') },
      ],
    },
    {
      title: '党务',
      entries: [
        { label: '党员积分', icon: 'trophy', open: toPartyScore, hidden: !isPartyer() },
        { label: '党务公开', icon: 'eye', open: signedIn('party/dwgk_list') },
        { label: '三会一课', icon: 'users', open: toShyk },
        { label: '文件学习', icon: 'document', open: signedIn('party/gwyd_list') },
        {
          label: '组织活动',
          icon: 'party',
          open: signedIn('party/activities/activities_list_main'),
        },
        {
          label: '网上投票箱',
          icon: 'vote',
          open: signedIn('party/party_v2/online_vote/online_vote_main'),
        },
        {
          label: '微党课',
          icon: 'video',
          open: byRole('party/party_v2/micro_party_class/micro_party_class_index'),
        },
        { label: '微书苑', icon: 'book', open: toNewYorkList },
        { label: '微测试', icon: 'edit', open: signedIn('party/party_v2/micro_party_wcs/wcs_list_main') },
        { label: '党代表', icon: 'user', open: toWorkroom, hidden: !getUserEntity()?.Token },
      ],
    },
  ]
  return sections
}
