/** One part of a whole. */
export interface Share {
  name: string
  count: number
  colour: string
  /** The colour while this share is chosen. */
  chosenColour?: string
}

const point = (turn: number, radius: number) =>
  [Math.sin(turn * 2 * Math.PI), -Math.cos(turn * 2 * Math.PI)]
    .map((way) => (way * radius).toFixed(4))
    .join(' ')

/** Drawn in two halves, because a single arc can't draw a whole circle. */
function arc(from: number, to: number, radius: number) {
  const half = `A${radius} ${radius} 0 0 ${to > from ? 1 : 0} `
  return `${point(from, radius)}${half}${point((from + to) / 2, radius)}${half}${point(to, radius)}`
}

/** Each share with its percentage and its outline in a circle of radius 1, clockwise from the top. */
export function slicesOf(shares: readonly Share[], hole: number) {
  const counts = shares.map(({ count }) => Math.max(0, Number(count) || 0))
  const total = counts.reduce((sum, count) => sum + count, 0) || 1
  let turn = 0
  return shares.map((share, index) => {
    const count = counts[index]!
    const from = turn
    turn += count / total
    const outline = count ? `M${arc(from, turn, 1)}L${arc(turn, from, hole)}Z` : ''
    return { ...share, count, percent: Math.round((count / total) * 1000) / 10, outline }
  })
}
