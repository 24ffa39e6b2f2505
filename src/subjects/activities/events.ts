import { ownEvent } from '@/runtime/events'

/** The category list's title was tapped. */
export const showList = ownEvent('showList')
export const changeCate = ownEvent<{ cate: string }>('changeCate')

export const hd_type = ownEvent<{ typeName: string; typeId: string }>('hd_type')

/** `themePic` is the address to show, `relativeUrl` the path to send. */
export interface Poster {
  themePic: string
  relativeUrl: string
}
export const getThemePic = ownEvent<Poster>('getThemePic')
