/** In degrees, counted as the map counts them. */
export interface Point {
  lng: number
  lat: number
}
