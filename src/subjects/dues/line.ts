const UNITS: [size: number, name: string][] = [
  [1e12, '万亿'],
  [1e8, '亿'],
  [1e4, '万'],
]

export function axisLabel(value: number) {
  const [size, name] = UNITS.find(([size]) => value >= size) ?? []
  return size ? `${Math.round(value / size)}${name}` : String(value)
}

/** Up to five marks from 0 in round steps, the last not below the highest value, and no two with the same label. */
export function axisMarks(highest: number) {
  const least = Math.max(1, highest / 4)
  const power = 10 ** Math.floor(Math.log10(least))
  const round = [1, 2, 5, 10].map((times) => times * power).find((step) => step >= least)!
  const [unit = 1] = UNITS.find(([size]) => highest > size) ?? []
  const step = Math.max(round, unit)
  return Array.from({ length: Math.max(1, Math.ceil(highest / step)) + 1 }, (_, mark) => mark * step)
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
