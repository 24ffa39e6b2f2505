import type { HostedTab } from '@/components/tabHost'

const HEADER_HEIGHT = 'calc(var(--header-height) + var(--safe-top))'
const BAR_HEIGHT = 'calc(var(--nav-height) + var(--safe-bottom))'
/** The raised button in the middle reaches above the bar. */
export const BAR_WINDOW_HEIGHT = 'calc(var(--nav-height) + 10px + var(--safe-bottom))'

export const HOME_TAB = 2
export const BAR = 'index_nav'

export const TAB_PLACE = { top: HEADER_HEIGHT, bottom: BAR_HEIGHT }

/** The main screen's tabs in the bar's order. */
export const mainTabs = [
  { label: '党务', icon: 'party', page: 'party/party_index_v2' },
  { label: '人才', icon: 'talent', page: 'careers/careers_index' },
  { label: '', icon: 'home', page: 'home/home_index' },
  { label: '服务', icon: 'service', page: 'service/v2/service_index_v2' },
  // It has a header of its own.
  { label: '我', icon: 'me', page: 'owner/owner_index', place: { ...TAB_PLACE, top: 0 } },
] as const satisfies readonly (HostedTab & { label: string; icon: string })[]
