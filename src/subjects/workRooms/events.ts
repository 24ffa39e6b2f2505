import { ownEvent } from '@/runtime/events'
import type { Area } from './records'

export const DIRECTORY = 'work_room_main'
export const ROOM_LIST = 'work_room_sub'
export const DEVELOPMENT_LIST = 'room_developments_list_content'

/** The directory tells its list where the phone is, and that the user wants another district. */
export const refreshList = ownEvent<Area>('refreshList')
export const chooseZone = ownEvent('chooseZone')
/** The list tells the directory which district was chosen. */
export const sure = ownEvent<Area>('sure')
/** The older chooser's answer. */
export const back = ownEvent<{ cityName: string; cityCode: string; adName: string; adCode: string }>('back')

/** The member list has loaded, and with it the user's right in the room. */
export const initRight = ownEvent<{ Right: number }>('initRight')
