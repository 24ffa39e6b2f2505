/*
 * Assembles the sections of the life services page. The fixed sections of outside companies are
 * built once at setup; the customised and general ones are derived from the records that
 * `useCustomizations` delivers. The phone's platform, app version and connection decide which of
 * them appear. The small builders `site` and `page` turn a label and a target into an entry that
 * opens when tapped.
 */
import type { IconName } from '@/components/icons'
import { useServices } from '@/core/services'
import type { PagePath } from '@/runtime/pages'
import { isIOS, networkConnected, phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import type { Section } from '@/subjects/columns/ColumnCard.vue'
import {
  type ColumnCustomization,
  SECTION,
  TAX_ENTRY,
  VERSION_SWITCH,
  asEntry,
  entriesOf,
  inForce,
  useCustomizations,
} from '@/subjects/columns/customizations'
import { openSite, toCustomization } from '@/subjects/columns/destinations'
import type { Entry } from '@/subjects/columns/more'
import { linkTo, queryLinks } from './links'

/** On iOS the sections of outside companies are hidden without a list, or if it switches them off for this version. */
const switchedOff = (records: ColumnCustomization[]) =>
  isIOS() &&
  (!records.length ||
    inForce(records, VERSION_SWITCH).some(({ ColumnInfo }) => ColumnInfo === phone.appVersion))

export function useLifeServices() {
  const win = useWindow()
  const { bases } = useServices()

  // The address is also used as the window's id, which ties the window to the site and not to the
  // title, as several sites share one.
  const toPublicWebview = (title: string, address?: string) => openSite(win, title, address, { id: address })
  // `title` heads the opened page and falls back to the label.
  const site = (label: string, icon: IconName, name: string, title = label): Entry => ({
    label,
    icon,
    // The address is looked up on the tap, not when the entry is built.
    open: () => toPublicWebview(title, linkTo(name)),
  })
  const page = (label: string, icon: IconName, path: PagePath): Entry => ({
    label,
    icon,
    open: () => win.openByPath(path),
  })

  // Of the query links, those with an icon appear here, under their short label if they have one:
  // JW_GAOKAO_LUQU shows as "普通高考录取查询". The others are left to the page behind "更多". All of these
  // sites open under the section's title.
  const outsideParties: Section[] = [
    {
      title: '办事通',
      icon: 'bank',
      tone: 'blue',
      entries: [
        ...queryLinks.flatMap(([name, title, icon, label = title]) =>
          icon ? site(label, icon, name, '办事通') : [],
        ),
        page('更多', 'more', 'service/v2/banshi_list'),
      ],
    },
    {
      title: '社保服务',
      icon: 'users',
      tone: 'green',
      entries: [
        page('医疗', 'shield', 'service/v2/medical_insurance'),
        page('失业', 'briefcase', 'service/v2/unemployment_insurance'),
        page('职工养老', 'user', 'service/v2/employee_endowment'),
      ],
    },
    {
      title: '通讯服务',
      icon: 'phone',
      tone: 'blue',
      entries: [
        page('移动', 'phone', 'service/v2/mobile_communication_page'),
        page('电信', 'globe', 'service/v2/telcom_page'),
        page('联通', 'link', 'service/v2/unicorn_page'),
      ],
    },
    {
      title: '保险服务',
      icon: 'shield',
      tone: 'orange',
      entries: [
        page('意外', 'shield', 'service/v2/yiwai_insurance_list'),
        page('旅游', 'location', 'service/v2/lvyou_insurance_list'),
        page('家庭财产', 'home', 'service/v2/home_insurance_list'),
      ],
    },
  ]

  // A section record supplies just the title; its entries are the records that `entriesOf` finds
  // under the same `ColumnName`.
  const customised = (records: ColumnCustomization[]) =>
    inForce(records, SECTION).map(({ ColumnName }): Section => ({
      title: ColumnName,
      icon: 'star',
      entries: entriesOf(records, ColumnName).map((record) =>
        asEntry(record, (name, address) => toCustomization(win, bases, name, address)),
      ),
    }))

  // Two entries are fixed. Of the tax records in force the last one wins, and with none `slice`
  // gives an empty array, so no entry is added.
  const general = (records: ColumnCustomization[]): Section => ({
    title: '综合服务',
    icon: 'service',
    entries: [
      site('公共法律服务', 'book', 'BMFW_FLZX_URL'),
      site('天气预报', 'cloud', 'BMFW_TQYB_URL'),
      ...inForce(records, TAX_ENTRY)
        .slice(-1)
        .map((record) => asEntry(record, toPublicWebview)),
    ],
  })

  // Offline, customised sections and the tax entry disappear, but `switchedOff` still gets the
  // real records. Given the emptied list, it would hide the outside companies on every iOS phone
  // without a connection. With no records at all on iOS, just the general section with its two
  // fixed entries remains.
  return useCustomizations((records) => {
    const offered = networkConnected() ? records : []
    return [...customised(offered), ...(switchedOff(records) ? [] : outsideParties), general(offered)]
  })
}
