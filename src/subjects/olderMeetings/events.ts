import { ownEvent } from '@/runtime/events'
import type { Poi } from '@/subjects/places/records'

/** Fired at a notice: it loads again, and remembers whether the user has signed in. */
export const refreshMeeting = ownEvent<{ signIn?: number }>('refreshMeeting')
/** Fired at a notice's QR code: whether the user can still sign in there. */
export const changeButton = ownEvent<{ signIn: number }>('changeButton')

// Fired by the choosers, with the user's choice.
export const setInfo = ownEvent<{ guid: string; title: string; type: number }>('setInfo')
export const personInfo = ownEvent<{ personName: string; personId: string }>('personInfo')
export const getLocation = ownEvent<NearbyPlace>('getLocation')

export interface NearbyPlace {
  name: string
  address: string
  latitude: string
  longitude: string
  selPoiInfo: Poi
}
