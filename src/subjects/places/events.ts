import { ownEvent } from '@/runtime/events'
import type { PickedLocation } from './records'

/** "确定" was tapped in a picker's header. `resource` is the window that asked, `info` a meeting's sign-in code. */
export const sure = ownEvent<{ resource: string; info?: string }>('sure')

export const getLocation = ownEvent<PickedLocation>('getLocation')
