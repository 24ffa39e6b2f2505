import { local } from '@/runtime/stores'

export interface AccessLogEntry {
  ColumnName: string
  ColumnUrl: string
  /** Whether it was open to the user at that time. Rights change, so only the present ones open a column. */
  canVisit: 'true' | null
}

/** Emptied when its user signs out. */
export const ACCESS_LOG = 'ACCESS_LOG'
const LONGEST = 6

/** The columns last opened from the search, newest first. */
export function readAccessLog(): AccessLogEntry[] {
  const text = local.get(ACCESS_LOG)
  return text ? (JSON.parse(text) as AccessLogEntry[]) : []
}

export function noteAccess(entry: AccessLogEntry) {
  const older = readAccessLog()
    .slice(0, LONGEST - 1)
    .filter(({ ColumnName }) => ColumnName !== entry.ColumnName)
  local.set(ACCESS_LOG, JSON.stringify([entry, ...older]))
}
