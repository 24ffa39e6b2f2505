const UNITS: [size: number, name: string][] = [
  [1e12, '万亿'],
  [1e8, '亿'],
  [1e4, '万'],
]

export function axisLabel(value: number) {
  const [size, name] = UNITS.find(([size]) => value >= size) ?? []
  return size ? `${Math.round(value / size)}${name}` : String(value)
}

/** Five marks from 0 in round steps, the last not below the highest value. */
export function axisMarks(highest: number) {
  const least = Math.max(1, highest / 4)
  const power = 10 ** Math.floor(Math.log10(least))
  const step = [1, 2, 5, 10].map((times) => times * power).find((step) => step >= least)!
  return [0, 1, 2, 3, 4].map((mark) => mark * step)
}

/** A smooth line through the points, broken where one is missing. */
export const smoothPath = (points: ({ x: number; y: number } | undefined)[]) =>
  points
    .map((point, at) => {
      const before = points[at - 1]
      if (!point) return ''
      if (!before) return `M${point.x} ${point.y}`
      const middle = (before.x + point.x) / 2
      return `C${middle} ${before.y} ${middle} ${point.y} ${point.x} ${point.y}`
    })
    .join('')
