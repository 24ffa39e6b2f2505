/*
 * Describes the service page as one flat list of records, in which `EntranceId` tells headings
 * from entries. An entry names its section in `ColumnInfo`, which must equal the heading's
 * `ColumnName`.
 */
import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { serviceColumns } from '../seed/service-columns'

const [TAX_ENTRY, SECTION, ENTRY] = [14, 19, 20]

export const routes: Routes = {
  'api/v1/column/customizations': ({ base }) => {
    const picture = (icon: string) => `${base}/app-web/uploads/icons/${icon}.svg`
    // A set keeps the order of first appearance, so a section with several entries gets one
    // heading, in the seed's order.
    const sections = [...new Set(serviceColumns.map(([section]) => section))]
    const records = [
      ...sections.map((ColumnName) => ({ EntranceId: SECTION, ColumnName })),
      ...serviceColumns.map(([ColumnInfo, ColumnName, icon, page]) => ({
        EntranceId: ENTRY,
        ColumnInfo,
        ColumnName,
        ColumnPic: picture(icon),
        ColumnUrl: `_app/${page}`,
      })),
      // Entries of a campaign: the welfare page shows them.
      ...Object.entries({ 我要承诺: 'edit', 先锋榜: 'trophy', 行动简报: 'document' }).map(
        ([ColumnName, icon]) => ({
          EntranceId: ENTRY,
          ColumnInfo: '排头兵行动',
          ColumnName,
          ColumnPic: picture(icon),
          ColumnUrl: `${base}/mobile-site/campaign-${icon}`,
        }),
      ),
      {
        EntranceId: TAX_ENTRY,
        ColumnName: '网上办税',
        ColumnPic: picture('chart'),
        ColumnUrl: `${base}/outside/government/tax`,
      },
    ]
    // Marks the records as enabled in one place, whichever group they come from.
    return backend(records.map((record) => ({ ...record, IsEnable: 1 })))
  },
}
