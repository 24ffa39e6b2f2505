/*
 * Describes the service tab's cards as data, whose entries open columns of the site, a page of the
 * app or an outside page. The whole list is computed from `zhshData.rows`, so the last card is
 * there from the start and gains its news entry when the row arrives. The other cards are fixed
 * tuples that `siteColumns` turns into entries.
 */
import { computed } from 'vue'
import type { IconName } from '@/components/icons'
import { unlessRefused } from '@/components/failure'
import { useQuietRows } from '@/components/quietRows'
import { rowsOf } from '@/core/replies'
import { type PageWindow, useWindow } from '@/runtime/window'
import { LARGE_PICTURE } from '@/subjects/news/constants'
import { useSiteNews } from '@/subjects/news/siteNews'
import { openSiteColumn } from '@/subjects/news/windows'
import type { Section } from './ColumnCard.vue'
import { openSite } from './destinations'
import type { Entry } from './more'

/**
 * The order matters, since label and code are both strings and the compiler can't tell them apart.
 * Without a fourth element `TemplateId` is undefined and is passed on like that: 招商引资 opens with
 * `LARGE_PICTURE`, 政策指导 with undefined.
 */
type SiteColumn = [label: string, code: string, icon: IconName, TemplateId?: number]

/** Entries that open columns of the app's own site. */
export const siteColumns = (win: PageWindow, columns: SiteColumn[]) =>
  columns.map(([label, code, icon, TemplateId]): Entry => ({
    label,
    icon,
    open: () => openSiteColumn(win, label, code, TemplateId),
  }))

/** The cards of the service tab: the same for everybody. */
export function useServiceTab() {
  const win = useWindow()
  const getSiteNews = useSiteNews()
  /** The tab's last entry comes from the first item of a news column, if there is one. */
  const zhshData = useQuietRows(async () => {
    const answer = unlessRefused(await getSiteNews('zhshkm', 1))
    // Cut to one row even if the service sends more. An empty column gives an empty list and so no
    // entry, while a failed request gives undefined, which keeps the two cases apart.
    return answer.ok ? rowsOf(answer.body).slice(0, 1) : undefined
  })

  const card = (title: string, icon: IconName, tone: Section['tone'], columns: SiteColumn[]): Section => ({
    title,
    icon,
    tone,
    entries: siteColumns(win, columns),
  })

  return computed((): Section[] => [
    card('政务服务', 'bank', 'red', [
      ['政策指导', 'zczd', 'document'],
      ['招商引资', 'zsyz', 'chart', LARGE_PICTURE],
      ['双创培训', 'scpi', 'talent'],
      ['公共服务', 'ggfw', 'headset'],
    ]),
    card('统战服务', 'party', 'orange', [
      ['统战服务', 'tzfwbt', 'link'],
      ['新阶人士', 'xjrs', 'user'],
      ['民族宗教', 'mzzj', 'globe'],
      ['非公经济', 'fgjj', 'briefcase'],
      ['党派工作', 'dpgz', 'organisation'],
    ]),
    card('群团组织', 'users', 'red', [
      ['工团联动', 'gtld', 'users'],
      ['妇女联合', 'fnlh', 'heart'],
      ['青年风采', 'qnfc', 'star'],
    ]),
    card('智慧园区', 'building', 'blue', [
      ['公共资源', 'ggzy', 'folder'],
      ['企业服务', 'qyfw', 'building'],
      ['园区产品', 'yqcp', 'parcel'],
      ['金融服务', 'jrfw', 'wallet'],
    ]),
    {
      title: '智慧生活',
      icon: 'home',
      tone: 'green',
      entries: [
        {
          label: '生活服务',
          icon: 'service',
          open: () => win.open('service/v2/life_services_main'),
        },
        ...zhshData.rows.map(({ NewsTitle, LinkUrl }): Entry => ({
          label: NewsTitle,
          icon: 'computer',
          // An item without a link still gets its entry; `openSite` then shows a message in place
          // of a page.
          open: () => openSite(win, NewsTitle, LinkUrl, { page: 'public/webview_native' }),
        })),
      ],
    },
  ])
}
