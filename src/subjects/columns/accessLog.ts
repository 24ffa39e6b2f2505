import { ACCESS_LOG, readRecord } from '@/core/records'
import { local } from '@/runtime/stores'

export interface AccessLogEntry {
  ColumnName: string
  ColumnUrl: string
  /** Whether it was open to the user at that time. Rights change, so only the present ones open a column. */
  canVisit: 'true' | null
}

const LONGEST = 6

/** The columns last opened from the search, newest first. */
export const readAccessLog = () => readRecord<AccessLogEntry[]>(ACCESS_LOG) ?? []

export function noteAccess(entry: AccessLogEntry) {
  const older = readAccessLog()
    .slice(0, LONGEST - 1)
    .filter(({ ColumnName }) => ColumnName !== entry.ColumnName)
  local.set(ACCESS_LOG, JSON.stringify([entry, ...older]))
}
