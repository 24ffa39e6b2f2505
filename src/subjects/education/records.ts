import type { StateReply } from '@/core/replies'

/** The online classroom brings its lists in a field of their own. */
export interface ClassroomListReply<Row = unknown> extends StateReply {
  DataEntityListT?: Row[]
}
