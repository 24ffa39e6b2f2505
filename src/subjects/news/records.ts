import type { StateReply } from '@/core/replies'

/** The aggregated home lists bring their rows in a field of their own. */
export interface HomeListReply<Row = unknown> extends StateReply {
  DataList?: Row[]
}
