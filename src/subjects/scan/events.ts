import { ownEvent } from '@/runtime/events'

/** A browser window that the scanner opened has been left: the scanner closes too. */
export const onScanBack = ownEvent('onScanBack')
