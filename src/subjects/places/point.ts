/** In degrees, in the coordinate system of the map. */
export interface Point {
  lng: number
  lat: number
}
