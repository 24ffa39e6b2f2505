import { ownEvent } from '@/runtime/events'
import type { Poi } from '@/subjects/places/records'

/** A notice loads again, and knows from then on whether its reader has signed in. */
export const refreshMeeting = ownEvent<{ signIn?: number }>('refreshMeeting')
/** A notice's code no longer offers to sign in. */
export const changeButton = ownEvent<{ signIn: number }>('changeButton')

// What the choosers answer with.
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
