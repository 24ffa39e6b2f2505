import { computed } from 'vue'
import type { IconName } from '@/components/icons'
import { plainText } from '@/core/texts'
import type { PagePath } from '@/runtime/pages'
import { isIOS, phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useGates } from '@/subjects/account/gates'
import type { SiteNewsItem } from '@/subjects/news/records'
import { openMeetings } from '@/subjects/meetings/windows'
import type { Sections } from './sections'

interface Entry {
  label: string
  icon: IconName
  open: () => unknown
  /** The number of unread items. */
  count?: number
  /** Leads to an exhibition: an outside site that is open to everybody. */
  hall?: boolean
}

/** Where the party home leads to: its entries and the headings of its sections. */
export function useEntries(sections: Sections) {
  const win = useWindow()
  const { signedIn, member, online } = useGates()

  /** The checks before every entry of the party side. */
  const firstInspect = () => signedIn() && member() && online()

  function toListPage(page: PagePath) {
    if (firstInspect()) win.openByPath(page)
  }

  function toShyk() {
    if (firstInspect()) openMeetings(win)
  }

  function toXXZJ() {
    if (firstInspect()) win.open('party/wjxx_xxxd_fabu', { WJData: {} })
  }

  const toOpenness = () => toListPage('party/dwgk_list')
  const toDocuments = () => toListPage('party/gwyd_list')
  const dyjfToList = () => toListPage('party/party_v2/score/score_index')
  const toActivities = () => toListPage('party/activities/activities_list_main')
  const toVotes = () => toListPage('party/party_v2/online_vote/online_vote_main')
  const toNotices = () => toListPage('party/party_v2/notice/noticeList_parent')
  const toWorkRooms = () => toListPage('party/party_v2/work_room/work_room_main')

  const entries = computed((): Entry[] => [
    { label: '通知公告', icon: 'bell', open: toNotices, count: sections.noticeNotReadNumber },
    { label: '三会一课', icon: 'users', open: toShyk },
    { label: '党务公开', icon: 'eye', open: toOpenness },
    { label: '文件学习', icon: 'document', open: toDocuments },
    { label: '学习总结', icon: 'edit', open: toXXZJ },
    { label: '党员积分', icon: 'trophy', open: dyjfToList },
    { label: '组织活动', icon: 'party', open: toActivities },
    { label: '投票箱', icon: 'vote', open: toVotes },
    { label: '党代表', icon: 'user', open: toWorkRooms },
    { label: '党费收缴', icon: 'wallet', open: () => toListPage('party/v2/payment_index') },
    ...hall(sections.arzsData, 'scan', gotoWebNativeUrl),
    ...hall(sections.zxztData, 'picture', gotoPbliCwebview),
  ])

  /** The entry is shown only if its column has an item. */
  const hall = (
    item: SiteNewsItem | undefined,
    icon: IconName,
    open: (item: SiteNewsItem) => unknown,
  ): Entry[] => (item ? [{ label: plainText(item.NewsTitle), icon, open: () => open(item), hall: true }] : [])

  /** Opens a site that needs functions of the phone which a framed site doesn't get. */
  function gotoWebNativeUrl({ NewsTitle, LinkUrl }: SiteNewsItem) {
    if (!online()) return
    if (!isIOS()) openSite({ NewsTitle, LinkUrl })
    else if (!phone.openOutside(LinkUrl)) win.toast('打开失败！')
  }

  function gotoPbliCwebview(item: SiteNewsItem) {
    if (item.LinkUrl) openSite(item)
    else win.toast('敬请期待！')
  }

  const openSite = ({ NewsTitle: mytitle, LinkUrl: myurl }: Pick<SiteNewsItem, 'NewsTitle' | 'LinkUrl'>) =>
    win.open('public/webview_native', { mytitle, myurl })

  return { entries, toShyk, toOpenness, toDocuments, dyjfToList, toVotes, toActivities }
}
