import { useDetail } from '@/components/detail'
import { useRecovery } from '@/components/recovery'
import { isSet } from '@/core/flags'
import { NO_NETWORK } from '@/core/messages'
import { type DataReply, rowsOf, succeeded } from '@/core/replies'
import { settings } from '@/core/settings'
import { at } from '@/runtime/address'
import { cache } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'

/** A deployment's own addition to the service pages. `EntranceId` tells its kind. */
export interface ColumnCustomization {
  EntranceId: number
  IsEnable: number
  /** Of a version switch the app's version; of an entry the name of its section. */
  ColumnInfo?: string
  ColumnName: string
  ColumnUrl?: string
  ColumnPic?: string
}

export const VERSION_SWITCH = 11
export const TAX_ENTRY = 14
export const SECTION = 19
const ENTRY = 20

const KEPT = 'ajax_cache_column_customizations'
/** Pages are drawn after this wait at the latest: most of their content doesn't need the list. */
const PATIENCE = 3000

/** The customisation list; nothing when the service doesn't answer. */
async function getAutobiographyInfo(win: PageWindow) {
  const address = at<DataReply<ColumnCustomization[]>>(settings().lifeServices.COLUMN_CUSTOMIZATION_URL, '')
  const answer = await win.request(address)
  if (!answer.ok || !succeeded(answer.body)) return undefined
  const records = rowsOf(answer.body)
  cache.set(KEPT, records)
  return records
}

/**
 * What a page makes of the list. Until it comes, and when it can't be loaded, the last one is used; a failed load is
 * tried again when the network is back.
 */
export function useCustomizations<Item extends object>(itemFrom: (records: ColumnCustomization[]) => Item) {
  const win = useWindow()
  let hasFailed = false
  const detail = useDetail(async () => {
    const asked = getAutobiographyInfo(win)
    let isLate = false
    void asked.then((records) => {
      hasFailed = !records
      if (isLate && records) detail.item.value = itemFrom(records)
    })
    const records = await Promise.race([asked, win.sleep(PATIENCE).then(() => void (isLate = true))])
    return { item: itemFrom(records ?? cache.get<ColumnCustomization[]>(KEPT) ?? []) }
  })
  useRecovery(() => (hasFailed ? NO_NETWORK : ''), detail.refresh)
  return detail
}

/** The enabled records of one kind. */
export const inForce = (records: ColumnCustomization[], kind: number) =>
  records.filter(({ EntranceId, IsEnable }) => Number(EntranceId) === kind && isSet(IsEnable))

export const entriesOf = (records: ColumnCustomization[], section: string) =>
  inForce(records, ENTRY).filter(({ ColumnInfo }) => ColumnInfo === section)

/** A record as a tile. */
export const asEntry = (record: ColumnCustomization, open: (name: string, address: string) => void) => ({
  label: record.ColumnName,
  icon: 'link' as const,
  picture: record.ColumnPic,
  open: () => open(record.ColumnName, record.ColumnUrl ?? ''),
})
