import type { Point } from './point'

const { PI, sin, cos, sqrt, abs } = Math

// The ellipsoid that GCJ-02 is defined on.
const AXIS = 6378245
const ECCENTRICITY_SQUARED = 0.006693421622965943

const waves = (value: number, ...terms: [height: number, length: number][]) =>
  (terms.reduce((sum, [height, length]) => sum + height * sin((value * PI) / length), 0) * 2) / 3

/** Converts a position from WGS-84 to GCJ-02, which maps of China use. Outside China the two are the same. */
export function toGcj02({ lng, lat }: Point): Point {
  if (lng < 72.004 || lng > 137.8347 || lat < 0.8293 || lat > 55.8271) return { lng, lat }
  const [x, y] = [lng - 105, lat - 35]
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ripple +
    waves(y, [20, 1], [40, 3], [160, 12], [320, 30])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ripple +
    waves(x, [20, 1], [40, 3], [150, 12], [300, 30])
  const angle = (lat * PI) / 180
  const squeeze = 1 - ECCENTRICITY_SQUARED * sin(angle) ** 2
  return {
    lng: lng + (east * 180 * sqrt(squeeze)) / (AXIS * cos(angle) * PI),
    lat: lat + (north * 180 * squeeze ** 1.5) / (AXIS * (1 - ECCENTRICITY_SQUARED) * PI),
  }
}

/**
 * A point from two stored coordinates, which may be in either order: in China the longitude is always the larger.
 * Undefined when one of them is missing.
 */
export function storedPoint(one = '', other = ''): Point | undefined {
  const pair = [parseFloat(one), parseFloat(other)]
  return pair.every(Number.isFinite) ? { lng: Math.max(...pair), lat: Math.min(...pair) } : undefined
}

/** A point as the map service expects it. */
export const pointText = ({ lng, lat }: Point) => `${lng.toFixed(6)},${lat.toFixed(6)}`

export function readPoint(text: string): Point | undefined {
  const [lng = NaN, lat = NaN] = text.split(',').map(parseFloat)
  return Number.isFinite(lng + lat) ? { lng, lat } : undefined
}
