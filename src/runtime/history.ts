// The browser's Back must do what the phone's back key does. So there is one history entry for every layer that back
// can take away (a window, a dialog), and this file alone keeps the two in line.

interface EntryState {
  /** The keys of the entries beneath, the app's first entry first. */
  below: string[]
}

interface NavigationLike {
  currentEntry: { key: string } | null
  entries(): (EventTarget & { key: string })[]
  traverseTo(key: string): { finished: Promise<unknown> }
}

/** After a back press that left the page open, its entry comes back with the next touch, or after this time. */
const RESTORE_AFTER = 1_000

/** Browsers keep some fifty entries: with more layers than this, the app would push out its own. */
const MOST_LAYERS = 40

let layers = () => 0
let pressed = () => {}
let moving = false
let restoring = false
let work: Promise<void> = Promise.resolve()

const navigation = () => (window as unknown as { navigation?: NavigationLike }).navigation
const below = () => (history.state as EntryState | null)?.below ?? []

const popstate = () => new Promise((arrived) => addEventListener('popstate', arrived, { once: true }))

async function moveTo(layer: number) {
  const key = below()[layer]
  moving = true
  // It comes after the move counts as finished, and must not be taken for a press.
  const arrived = popstate()
  try {
    // By key, since an embedded site may have added entries of its own in between.
    if (key && navigation()) await navigation()!.traverseTo(key).finished
    else history.go(layer - below().length)
    await arrived
  } catch {
    // The entry is gone: the next press is counted from where we are.
  } finally {
    moving = false
  }
}

/** A site in a frame can add so many entries that the browser drops ours. */
function entriesLost() {
  const keys = navigation()
    ?.entries()
    .map(({ key }) => key)
  return !!keys?.length && below().some((key) => !keys.includes(key))
}

async function align() {
  if (restoring) return
  const wanted = layers()
  if (wanted <= MOST_LAYERS && entriesLost()) history.replaceState({ below: [] } satisfies EntryState, '')
  if (wanted < below().length) await moveTo(wanted)
  while (below().length < wanted)
    history.pushState({ below: [...below(), navigation()?.currentEntry?.key ?? ''] } satisfies EntryState, '')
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
  // After a reload the app begins anew, and so must its history.
  if (below().length) await moveTo(0)
  addEventListener('popstate', () => {
    if (moving) return
    const stood = below().length
    // The browser's Forward leads to layers that are gone.
    if (stood >= layers()) return alignHistory()
    pressed()
    if (layers() <= stood) return alignHistory()
    restoring = true
    setTimeout(restore, RESTORE_AFTER)
  })
  addEventListener('pointerup', () => setTimeout(restore), { capture: true, passive: true })
  alignHistory()
}
