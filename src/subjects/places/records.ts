import type { Point } from './point'

/** A place as the map service tells it; `location` is "longitude,latitude". */
export interface Poi {
  name?: string
  address?: string
  location?: string
  pname?: string
  cityname?: string
  adname?: string
  adcode?: string
  citycode?: string
}

/** A province, a city or a district, with what lies in it. */
export interface District {
  adcode: string
  name: string
  districts?: District[]
}

/** Each is empty where the map service names none. */
export interface Region {
  province: string
  city: string
  district: string
  adcode: string
  cityCode: string
}

export interface Place extends Point, Region {
  name: string
  address: string
}

/** What a picker answers with. A coordinate that is missing or zero is empty. */
export interface PickedLocation extends Omit<Place, keyof Point> {
  lat: number | ''
  lng: number | ''
}
