/*
 * Draws map tiles as SVG pictures of a small town that repeats in both directions. The ground is
 * the same for all tiles and is put together once, on loading; a tile holds all of it and shows
 * its own part through the `viewBox`. Only the names are made for each request, because their size
 * depends on the zoom.
 */
import { Sent, type Routes } from '../frame/call'
import { BLOCK, COLUMN_STREETS, RIVER_ROW, ROW_STREETS, SIDE, places } from '../seed/town'

const rect = (x: number, y: number, width: number, height: number, fill: string) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="6" fill="${fill}"/>`

/**
 * `x` and `y` are the middle of the block. A place with grounds is one large area, any other a
 * group of five houses.
 */
function block({ name, grounds, x, y }: (typeof places)[number], order: number) {
  if (grounds) return rect(x - 106, y - 106, 212, 212, /[学府苑区]|家园/.test(name) ? '#e4e6f0' : '#cfe8c4')
  // Widths from 50 to 119 that look irregular but are the same in every tile, as neighbouring
  // tiles must fit: order 3 gives 50 + 111 % 70 = 91. The houses at the top share 200 units, with
  // a gap of 14.
  const width = 50 + ((order * 37) % 70)
  return [
    rect(x - 100, y - 98, width, 52, '#e6e0d8'),
    rect(x - 86 + width, y - 98, 186 - width, 38, '#e6e0d8'),
    rect(x - 44, y - 28, 88, 52, '#dfd6ca'),
    rect(x - 100, y + 58, 186 - width, 42, '#e6e0d8'),
    rect(x + 100 - width, y + 46, width, 54, '#e6e0d8'),
  ].join('')
}

function streets(colour: string, extra: number) {
  // Eight blocks have nine edges. Streets 0, 4 and 8 are the wide ones; 0 and 8 must match, since
  // they meet where the town repeats.
  return Array.from({ length: 9 }, (_, order) => {
    const [at, width] = [order * BLOCK, (order % 4 ? 12 : 22) + extra]
    return `<path d="M${at} 0V${SIDE}M0 ${at}H${SIDE}" stroke="${colour}" stroke-width="${width}"/>`
  }).join('')
}

const riverMiddle = (RIVER_ROW + 0.5) * BLOCK
/**
 * Later shapes cover earlier ones, so streets run over the river. The white streets lie on darker
 * ones that are 3 units wider, which leaves an edge of 1.5 on both sides.
 */
const ground = [
  `<path d="M0 0H${SIDE}V${SIDE}H0z" fill="#f5f2ec"/>`,
  `<path d="M-512 ${riverMiddle}q256 -70 512 0t512 0 512 0 512 0 512 0 512 0" fill="none" stroke="#aad3ee" stroke-width="130"/>`,
  ...places.map(block),
  streets('#d9d2c7', 3),
  streets('#fff', 0),
].join('')

/**
 * `scale` is the length in the town that one pixel covers. Names stay equally large; from afar only a few are
 * drawn.
 */
function names(scale: number) {
  const label = (x: number, y: number, text: string, more = '') =>
    `<text x="${x}" y="${y}" dy=".35em" ${more}>${text}</text>`
  const along = [0.5, 2.5, 4.5, 7.5].map((blocks) => blocks * BLOCK)
  // The first street is named on both edges, because the next copy of the town begins there.
  const streetNames = Array.from({ length: 9 }, (_, order) =>
    along.map(
      (at) =>
        label(at, order * BLOCK, ROW_STREETS[order % 8]!) +
        label(order * BLOCK, at, COLUMN_STREETS[order % 8]!, 'writing-mode="tb" dx="0"'),
    ),
  ).flat()
  // Up to scale 2 all places are named, up to scale 4 those with grounds, beyond that none.
  const placeNames = places
    .filter(({ grounds }) => scale <= 2 || (grounds && scale <= 4))
    .map(({ name, x, y }) => label(x, y + 14 * scale, name, 'fill="#5a4636"'))
  return `<g font-family="sans-serif" font-size="${12 * scale}" text-anchor="middle" fill="#7b756d" stroke="#fff"
    stroke-width="${3 * scale}" paint-order="stroke">${scale <= 2 ? streetNames.join('') : ''}${placeNames.join('')}</g>`
}

export const routes: Routes = {
  '/tiles/:z/:x/:y': ({ params }) => {
    // At zoom 17 a pixel is one unit of the town; each step out doubles that, so zoom 15 gives 4
    // and a tile covers 1024 units.
    const scale = 2 ** (17 - Number(params.z))
    const side = 256 * scale
    // The remainder turns the tile's position on the whole map into one within the town.
    const [x, y] = [params.x, params.y].map((tile) => (Number(tile) * side) % SIDE)
    return new Sent(
      'image/svg+xml',
      `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="${x} ${y} ${side} ${side}">${ground}${names(scale)}</svg>`,
    )
  },
}
