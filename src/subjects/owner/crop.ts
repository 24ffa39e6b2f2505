/** A square part of a picture, in pixels of the picture. */
export interface Square {
  left: number
  top: number
  side: number
}

/** Two fingers on the picture: the point between them, as a fraction of the frame, and their distance. */
export interface Grip {
  x: number
  y: number
  spread: number
}

interface Size {
  width: number
  height: number
}

const LARGEST_ZOOM = 5

const between = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** The largest square in the middle of the picture. */
export function middleSquare({ width, height }: Size): Square {
  const side = Math.min(width, height)
  return { left: (width - side) / 2, top: (height - side) / 2, side }
}

/** The visible part after the fingers have moved. The picture follows them, but always fills the frame. */
export function dragged(picture: Size, { left, top, side }: Square, from: Grip, to: Grip): Square {
  const largest = Math.min(picture.width, picture.height)
  const now = between((side * from.spread) / to.spread, largest / LARGEST_ZOOM, largest)
  return {
    left: between(left + from.x * side - to.x * now, 0, picture.width - now),
    top: between(top + from.y * side - to.y * now, 0, picture.height - now),
    side: now,
  }
}
