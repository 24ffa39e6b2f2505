// The browser's Back must do what the phone's back key does. So there is one history entry for every layer that back
// can take away (a window, a dialog), and this file alone keeps the two in line.

interface EntryState {
  /** The app's entries below this one, the oldest first: their keys or, in browsers without keys, their positions. */
  below: (string | number)[]
}

interface NavigationLike {
  currentEntry: { key: string } | null
  entries(): (EventTarget & { key: string })[]
  traverseTo(key: string): { committed: Promise<unknown>; finished: Promise<unknown> }
}

/** A back press that closes nothing still uses up an entry. It is added again at the next touch, or after this time. */
const RESTORE_AFTER = 1_000

/** Browsers keep some fifty entries. With more layers than this the oldest are lost anyway, and can't be added again. */
const MOST_LAYERS = 40

/** How long the start waits for the app's first entry. */
const PATIENCE = 2_000

let layers = () => 0
let pressed = () => {}
let moving = false
let restoring = false
let work: Promise<void> = Promise.resolve()

const navigation = () => (window as unknown as { navigation?: NavigationLike }).navigation
const below = () => (history.state as EntryState | null)?.below ?? []

const popstate = () => new Promise((arrived) => addEventListener('popstate', arrived, { once: true }))

async function moveTo(layer: number) {
  const { length, [layer]: key } = below()
  moving = true
  // The event comes only after the move has finished, and would count as a back press if `moving` were false by then.
  const arrived = popstate()
  try {
    // Not by a number of steps alone: an embedded site may have added entries of its own in between.
    if (typeof key === 'string') {
      const { committed, finished } = navigation()!.traverseTo(key)
      // Both fail together, and an error that nobody awaits would be reported.
      await Promise.all([committed, finished])
    } else {
      // `go` counts from the present entry, whose position is only known if it is the last one: so a new one is added.
      history.pushState(history.state, '')
      // If the browser has dropped old entries, the position is too high; but each layer is one step at least.
      history.go(Math.min(key! + 1 - history.length, layer - length - 1))
    }
    await arrived
    if (below().length > layer) forgetEntries()
  } catch {
    // The browser has dropped the entry: the app stays where it is.
  } finally {
    moving = false
  }
}

const forgetEntries = () => history.replaceState({ below: [] } satisfies EntryState, '')

function addEntry() {
  const beneath = below()
  const state = (key: string | number): EntryState => ({ below: [...beneath, key] })
  const key = navigation()?.currentEntry?.key
  history.pushState(state(key ?? 0), '')
  if (!key) history.replaceState(state(history.length - 2), '')
}

/** A site in a frame can add so many entries that the browser drops ours. */
function entriesLost() {
  const keys = navigation()
    ?.entries()
    .map(({ key }) => key)
  return !!keys?.length && below().some((key) => !keys.includes(key as string))
}

async function align() {
  if (restoring) return
  const wanted = layers()
  if (wanted <= MOST_LAYERS && entriesLost()) forgetEntries()
  if (wanted < below().length) await moveTo(wanted)
  while (below().length < wanted) addEntry()
  for (const entry of navigation()?.entries() ?? []) entry.addEventListener('dispose', alignHistory)
}

/** Back to what the tab showed before the app. */
export const leaveApp = () => history.go(-1 - below().length)

/** To be called whenever a layer opens or closes. */
export function alignHistory() {
  work = work.then(align)
}

function restore() {
  if (!restoring) return
  restoring = false
  alignHistory()
}

export async function startHistory(countLayers: () => number, onBack: () => void) {
  layers = countLayers
  pressed = onBack
  // After a reload only the first page is open, so the app returns to its first entry.
  // Between quick reloads the browser sometimes never ends the move.
  if (below().length) await Promise.race([moveTo(0), new Promise((go) => setTimeout(go, PATIENCE))])
  addEventListener('popstate', () => {
    if (moving) return
    const reached = below().length
    // The browser's Forward leads to entries whose windows are closed.
    if (reached >= layers()) return alignHistory()
    pressed()
    if (layers() <= reached) return alignHistory()
    restoring = true
    setTimeout(restore, RESTORE_AFTER)
  })
  addEventListener('pointerup', () => setTimeout(restore), { capture: true, passive: true })
  alignHistory()
}
