import type { StateReply } from '@/core/replies'

/** The aggregated home lists bring their rows in a field of their own. */
export interface HomeListReply<Row = unknown> extends StateReply {
  DataList?: Row[]
}

/** A row of the app's own site. */
export interface SiteNewsItem {
  NewsTitle: string
  LinkUrl: string
}
