/**
 * Builds icon drawings as SVG path data on a 24 by 24 grid. Two helpers turn a circle and a
 * rounded rectangle into path text, larger shapes have constants of their own, and two tables join
 * these into one string per icon name: a line drawing, and for some names a filled one. The
 * strings are put together while the module loads, so helpers and shapes must stand above what
 * uses them. A circle is two half arcs, because SVG draws nothing for an arc that ends where it
 * starts: `circle(12, 12, 3)` goes from x 9 to 15 and back.
 */
const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`

/**
 * Runs clockwise from the end of the top left corner, with `r` as the radius of the corners. `2 *
 * r - width` is the top edge's length made negative, for the way back: `box(4, 4, 6, 6, 1)` goes
 * `h4` along the top and `h-4` along the bottom. `r` may be at most half of the shorter side, or
 * the edges would turn round. The path begins with an absolute `M` and is closed, so it can be
 * joined to others in front or behind.
 */
const box = (x: number, y: number, width: number, height: number, r = 2) =>
  `M${x + r} ${y}h${width - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${height - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}` +
  `h${2 * r - width}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - height}a${r} ${r} 0 0 1 ${r} ${-r}z`

/**
 * Ten corners, mirrored at x = 12. The one absolute step, `L3.5 10`, is the left tip, as far from
 * the middle as the right one at 20.5.
 */
const star = 'M12 3.8l2.5 5.5 6 .7-4.4 4.1 1.2 6-5.3-3-5.3 3 1.2-6L3.5 10l6-.7z'
/**
 * Only the closed body. The clapper is an open line that the tables add behind it.
 */
const bell = 'M12 3.5a6 6 0 0 0-6 6V14l-1.8 3.5h15.6L18 14V9.5a6 6 0 0 0-6-6z'
/**
 * Two arcs meet in the notch at 12, 6.7. The sides reach x 3.5 and 20.5, so a change to one half
 * needs the same change in the other.
 */
const heart =
  'M12 20C6.5 16 3.5 12.8 3.5 9.2A4.6 4.6 0 0 1 12 6.7a4.6 4.6 0 0 1 8.5 2.5C20.5 12.8 17.5 16 12 20z'
/**
 * The shoulders are closed along the bottom, unlike those of `user`, so that the shape has a full
 * outline when it is filled as well.
 */
const person = `${circle(12, 8, 4)}M4 20.5c0-4 3.6-6 8-6s8 2 8 6z`
/**
 * Its left edge at x = 7.5 is where the cuff of the line icon ends. The filled icon makes the cuff
 * only 0.5 wide, up to 4.5, so that a gap stays between the two.
 */
const thumb = 'M7.5 11l4-7.5a2.3 2.3 0 0 1 2.3 2.8L13 10h5.3a2 2 0 0 1 2 2.4L19 18.9a2 2 0 0 1-2 1.6H7.5z'
/**
 * The lower edge is the upper one moved down by 9, drawn backwards with the signs turned, so the
 * cloth is equally high everywhere. Its left side lies on x = 6, where `party` draws the pole.
 */
const flag = 'M6 4.5c4.3-1.9 8.7 1.9 13 0v9c-4.3 1.9-8.7-1.9-13 0z'
/**
 * Walls and roof without a door. The line icon draws the door on top, while the filled one has an
 * outline of its own with the door left out of it.
 */
const house = 'M4 10.8 12 4l8 6.8V19a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 19z'
/**
 * Four tiles of 6.5 with a gap of 3 between them, from 4 to 10.5 and from 13.5 to 20. The circle
 * fills the fourth tile exactly: 16.75 less and plus 3.25 gives 13.5 and 20.
 */
const squares =
  box(4, 4, 6.5, 6.5, 1.5) +
  box(13.5, 4, 6.5, 6.5, 1.5) +
  box(4, 13.5, 6.5, 6.5, 1.5) +
  circle(16.75, 16.75, 3.25)

/** Drawn as 1.75 px lines on a grid of 24. */
export const lineIcons = {
  back: 'M15 4.5 7.5 12l7.5 7.5',
  chevron: 'm9 5 7 7-7 7',
  'arrow-down': 'm5 9 7 7 7-7',
  'arrow-up': 'm5 15 7-7 7 7',
  close: 'm5.5 5.5 13 13m0-13-13 13',
  more: circle(5, 12, 0.75) + circle(12, 12, 0.75) + circle(19, 12, 0.75),
  menu: 'M4 6.5h16M4 12h16M4 17.5h16',
  search: `${circle(11, 11, 6.5)}M16 16l4.5 4.5`,
  scan: 'M4 8V6a2 2 0 0 1 2-2h2m8 0h2a2 2 0 0 1 2 2v2m0 8v2a2 2 0 0 1-2 2h-2m-8 0H6a2 2 0 0 1-2-2v-2m0-4h16',
  code: `${box(4, 4, 6, 6, 1)}${box(14, 4, 6, 6, 1)}${box(4, 14, 6, 6, 1)}M14 14h2.5v2.5M20 14v2.5M14 20h2.5M20 20h-.1`,
  camera: `M6 7h2l1.5-2.5h5L16 7h2a2 2 0 0 1 2 2v8.5a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2z${circle(12, 13, 3.25)}`,
  picture: `${box(3.5, 4.5, 17, 15)}${circle(8.5, 9.5, 1.25)}M4 17.5l5-4 3.5 2.5 3.5-4 4.5 4`,
  video: `${box(3, 6, 12.5, 12)}M15.5 10.5l5.5-3v9l-5.5-3`,
  computer: `${box(3, 4.5, 18, 12)}M12 16.5v4M8 20.5h8`,
  keyboard: `${box(3, 5, 18, 11)}M7 9h.1M12 9h.1M17 9h.1M8 12.5h8M10 19.5l2 1.5 2-1.5`,
  backspace: 'M8.5 5.5H19a1.5 1.5 0 0 1 1.5 1.5v10a1.5 1.5 0 0 1-1.5 1.5H8.5L3 12zM11.5 9.5l5 5m0-5-5 5',
  microphone: `${box(9, 3, 6, 11, 3)}M5.5 11.5a6.5 6.5 0 0 0 13 0M12 18v3`,
  sound: 'M4 9.5v5h3.5l5 4v-13l-5 4zM16 9a4.5 4.5 0 0 1 0 6M18.5 6.5a8 8 0 0 1 0 11',
  play: 'M7.5 4.8v14.4L19 12z',
  pause: 'M8 5v14M16 5v14',
  plus: 'M12 5v14M5 12h14',
  minus: 'M5 12h14',
  check: 'm5 12.5 4.5 4.5L19 7.5',
  edit: 'm4.5 19.5 1-4.5L16 4.5 19.5 8 9 18.5zM13.5 7l3.5 3.5',
  delete:
    'M4.5 6.5h15M9 6.5V4h6v2.5M6.5 6.5l.8 12.6a1.5 1.5 0 0 0 1.5 1.4h6.4a1.5 1.5 0 0 0 1.5-1.4l.8-12.6M10 10.5v6M14 10.5v6',
  share: 'M12 15V4M8 7.5l4-4 4 4M7.5 11h-2v9.5h13V11h-2',
  outside:
    'M10.5 5.5H6A1.5 1.5 0 0 0 4.5 7v11A1.5 1.5 0 0 0 6 19.5h11a1.5 1.5 0 0 0 1.5-1.5v-4.5M14 4.5h5.5V10M19.5 4.5l-9 9',
  send: 'M20.5 3.5 3.5 10l7 3.5 3.5 7zM10.5 13.5l4-4',
  download: 'M12 4v11.5M7.5 11l4.5 4.5 4.5-4.5M4.5 20h15',
  refresh: 'M19.5 12a7.5 7.5 0 1 1-2.2-5.3L19.5 9M19.5 4v5h-5',
  attachment:
    'm19.5 11.5-7.8 7.8a4.6 4.6 0 0 1-6.5-6.5l8-8a3.05 3.05 0 0 1 4.3 4.3l-7.8 7.8a1.5 1.5 0 0 1-2.1-2.1l7-7',
  document:
    'M14 3.5H7A1.5 1.5 0 0 0 5.5 5v14A1.5 1.5 0 0 0 7 20.5h10a1.5 1.5 0 0 0 1.5-1.5V8zM14 3.5V8h4.5M9 12.5h6M9 16h6',
  newspaper: `${box(6, 3, 12, 18, 2)}M9.5 7.5h5M9.5 11h5M9.5 14.5h3`,
  folder:
    'M3.5 6.5a1.5 1.5 0 0 1 1.5-1.5h4.5l2 2.5H19A1.5 1.5 0 0 1 20.5 9v8.5A1.5 1.5 0 0 1 19 19H5a1.5 1.5 0 0 1-1.5-1.5z',
  book: 'M12 6.5c-2.2-1.5-5-2-8.5-2v13.5c3.5 0 6.3.5 8.5 2 2.2-1.5 5-2 8.5-2V4.5c-3.5 0-6.3.5-8.5 2zm0 0V20',
  link: 'M10 14a4 4 0 0 0 5.7 0l3-3A4 4 0 0 0 13 5.3l-1.2 1.2M14 10a4 4 0 0 0-5.7 0l-3 3a4 4 0 0 0 5.7 5.7l1.2-1.2',
  phone:
    'M6.5 3.5h2.7l1.5 4.2-2 1.6a12 12 0 0 0 6 6l1.6-2 4.2 1.5v2.7a2 2 0 0 1-2.1 2A16.3 16.3 0 0 1 4.5 5.6a2 2 0 0 1 2-2.1z',
  headset: `M4.5 15v-3a7.5 7.5 0 0 1 15 0v3${box(3.5, 13, 3.5, 6, 1.5)}${box(17, 13, 3.5, 6, 1.5)}M19 19c0 1.5-1.5 2.5-5 2.5`,
  location: `M12 21c-4.5-4.4-7-7.9-7-11a7 7 0 0 1 14 0c0 3.1-2.5 6.6-7 11z${circle(12, 10, 2.5)}`,
  locate: `${circle(12, 12, 6.5)}${circle(12, 12, 1.5)}M12 2.5v3M12 18.5v3M2.5 12h3M18.5 12h3`,
  calendar: `${box(4, 5, 16, 15.5)}M4 10h16M8 3v4M16 3v4`,
  clock: `${circle(12, 12, 8.5)}M12 7v5l3.5 2`,
  user: `${circle(12, 8, 4)}M4.5 20.5a7.5 6.5 0 0 1 15 0`,
  'user-remove': `${circle(10, 8, 4)}M2.5 20.5a7.5 6.5 0 0 1 15 0M17 7l4 4m0-4-4 4`,
  users: `${circle(9, 8.5, 3.5)}M2.5 20a6.5 6 0 0 1 13 0M15.5 5.3a3.5 3.5 0 0 1 0 6.4M18 14.6a6.5 6 0 0 1 3.5 5.4`,
  organisation: `${box(9, 3.5, 6, 5, 1)}${box(3.5, 15.5, 6, 5, 1)}${box(14.5, 15.5, 6, 5, 1)}M12 8.5V12M6.5 15.5V12h11v3.5`,
  vote: `${box(3.5, 11.5, 17, 9)}M7.5 11.5v-8h9v8M9.75 7l1.75 1.75 3-3M8 15.5h8`,
  wallet: `${box(3.5, 5.5, 17, 14)}M20.5 10.5H16a2 2 0 0 0 0 4h4.5`,
  trophy:
    'M7.5 4h9v6a4.5 4.5 0 0 1-9 0zM7.5 6H4c0 3 1 5 3.8 5.5M16.5 6H20c0 3-1 5-3.8 5.5M12 14.5V20M8 20.5h8',
  chart: 'M4 20.5h16M6.5 17v-5M12 17V5M17.5 17V9',
  font: 'M3 19 8.5 5 14 19M5 14h7M14.5 19l3.25-8L21 19M15.7 16h4.1',
  lock: `${box(5, 10.5, 14, 10)}M8 10.5V8a4 4 0 0 1 8 0v2.5`,
  eye: `M2.5 12c2.4-4.3 5.6-6.5 9.5-6.5s7.1 2.2 9.5 6.5c-2.4 4.3-5.6 6.5-9.5 6.5S4.9 16.3 2.5 12z${circle(12, 12, 3)}`,
  'eye-off': 'M3 9.5c2.4 3.7 5.4 5.5 9 5.5s6.6-1.8 9-5.5M12 15v3.5M6.5 13.5l-2 3M17.5 13.5l2 3',
  info: `${circle(12, 12, 8.5)}M12 11v5.5M12 7.5v.1`,
  help: `${circle(12, 12, 8.5)}M9.6 9.7a2.5 2.5 0 1 1 3.7 2.2c-.8.5-1.3 1-1.3 1.9M12 16.5v.1`,
  settings: `M12 3l7.8 4.5v9L12 21l-7.8-4.5v-9z${circle(12, 12, 3)}`,
  comment:
    'M5.5 4.5h13a2 2 0 0 1 2 2V15a2 2 0 0 1-2 2H12l-4.5 3.8V17h-2a2 2 0 0 1-2-2V6.5a2 2 0 0 1 2-2zM8 9h8M8 12.5h5',
  building: 'M3 20.5h18M5.5 20.5v-16H14v16M14 10h4.5v10.5M8.5 8.5H11M8.5 12.5H11M8.5 16.5H11',
  bank: 'M3.5 9 12 4l8.5 5zM6 12v5.5M12 12v5.5M18 12v5.5M3.5 20.5h17',
  briefcase: `${box(3.5, 7.5, 17, 12.5)}M9 7.5v-3h6v3M3.5 13h17M12 12v2.5`,
  parcel: 'M12 3.5l8 4v9l-8 4-8-4v-9zM4 7.5l8 4 8-4M12 11.5v9',
  shield: 'M12 3.5l7.5 2.5v6c0 4-3 7-7.5 8.8C7.5 19 4.5 16 4.5 12V6zM12 8.5v6M9 11.5h6',
  globe: `${circle(12, 12, 8.5)}M3.5 12h17M12 3.5c-4.5 5-4.5 12 0 17 4.5-5 4.5-12 0-17`,
  cloud: 'M7.5 18.5a4.2 4.2 0 0 1-.6-8.4 5.5 5.5 0 0 1 10.7 1 3.75 3.75 0 0 1-.6 7.4z',
  like: `M4 11h3.5v9.5H4z${thumb}`,
  star,
  heart,
  bell: `${bell}M10 20.5h4`,
  home: `${house}M9.5 20.5v-6h5v6`,
  party: `M6 21V4${flag}`,
  talent: 'M2.5 9.5 12 5l9.5 4.5L12 14zM6.5 11.5V16c3 2.7 8 2.7 11 0v-4.5M21.5 9.5V15',
  service: squares,
  me: person,
}

/** A blank line in a filled icon. It is drawn 0.9 px larger on each side, because the outline covers that much. */
const blank = (x: number, y: number, width: number) => box(x - 0.9, y - 1.6, width + 1.8, 3.2, 0.5)

/** Filled icons, for the chosen tab, a given like or a kept favourite. An icon that isn't listed is filled as it is. */
export const filledIcons = {
  search: `${circle(11, 11, 6.5)}${circle(11, 11, 5)}M15.6 16.4l4.5 4.5.8-.8-4.5-4.5z`,
  document: `M14 3.5H7A1.5 1.5 0 0 0 5.5 5v14A1.5 1.5 0 0 0 7 20.5h10a1.5 1.5 0 0 0 1.5-1.5V8z${blank(9, 12, 6)}${blank(9, 16, 6)}`,
  newspaper: `${box(6, 3, 12, 18, 2)}${blank(9, 7.5, 6)}${blank(9, 11.5, 6)}${blank(9, 15.5, 3)}`,
  chart: `M4 20.5h16${box(5.75, 12, 1.5, 5, 0.5)}${box(11.25, 5, 1.5, 12, 0.5)}${box(16.75, 9, 1.5, 8, 0.5)}`,
  like: `M4 11h.5v9.5H4z${thumb}`,
  star,
  heart,
  bell: `${bell}M10 20.5h4`,
  home: 'M4 10.8 12 4l8 6.8V19a1.5 1.5 0 0 1-1.5 1.5h-3.7V15H9.2v5.5H5.5A1.5 1.5 0 0 1 4 19z',
  party: `M6 21V4${flag}`,
  talent: 'M2.5 9.5 12 5l9.5 4.5L12 14zM6.5 14V16c3 2.7 8 2.7 11 0v-2L12 16.5zM21.5 9.5V15',
  service: squares,
  me: person,
}

/**
 * Only the line icons decide which names exist. A drawing added to `filledIcons` alone gets no
 * name here, and a line icon that is taken out makes the type check fail wherever its name is
 * still used.
 */
export type IconName = keyof typeof lineIcons
