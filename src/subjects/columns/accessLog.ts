import { ACCESS_LOG, readRecord } from '@/core/records'
import { listed } from '@/core/replies'
import { local } from '@/runtime/stores'

export interface AccessLogEntry {
  ColumnName: string
  ColumnUrl: string
  /** Whether the user had the right to open it then. Rights change, so they are checked again before it opens. */
  canVisit: 'true' | null
}

const LONGEST = 6

/** The columns last opened from the search, newest first. */
export const readAccessLog = () => listed(readRecord<AccessLogEntry[]>(ACCESS_LOG))

export function noteAccess(entry: AccessLogEntry) {
  const older = readAccessLog()
    .slice(0, LONGEST - 1)
    .filter(({ ColumnName }) => ColumnName !== entry.ColumnName)
  local.set(ACCESS_LOG, JSON.stringify([entry, ...older]))
}
