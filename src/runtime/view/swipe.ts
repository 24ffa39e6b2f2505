import type { WindowNode } from '../tree'
import type { SwipeStep } from '../window'
import { pageWindows } from '../windows'

const SHORTEST = 50
/** After so many pixels it is decided whether a movement goes to the side. */
const DECIDED = 10

/** Whether something under the finger, such as a carousel or a map, moves sideways by itself. */
function movesItself(from: EventTarget | null, to: EventTarget | null) {
  for (let part = from; part instanceof Element && part !== to; part = part.parentElement) {
    const { overflowX, touchAction } = getComputedStyle(part)
    if (touchAction === 'none') return true
    if (part.scrollWidth > part.clientWidth + 1 && /auto|scroll/.test(overflowX)) return true
  }
  return false
}

const taken = new WeakSet<TouchEvent>()

/** Follows a touch and reports a swipe to the side to the window's swipe rule, even from over a child window. */
export function watchSwipe(node: WindowNode, start: TouchEvent) {
  const rule = pageWindows.get(node)?.swipeRule
  const first = start.touches[0]
  if (!rule || !first || start.touches.length > 1 || taken.has(start)) return
  if (movesItself(start.target, start.currentTarget)) return
  // The event goes on to the windows around this one, which must not react too.
  taken.add(start)

  const width = (start.currentTarget as HTMLElement).clientWidth
  const listening = new AbortController()
  let sideways = false
  let across = 0

  const move = (event: TouchEvent) => {
    const { touches } = event
    if (touches.length !== 1) return end(0)
    across = touches[0]!.clientX - first.clientX
    const down = touches[0]!.clientY - first.clientY
    if (!sideways && Math.hypot(across, down) < DECIDED) return
    sideways ||= Math.abs(across) > 1.5 * Math.abs(down)
    if (!sideways) return end(0)
    // Otherwise the browser takes the movement for a scroll that glides on, and the next tap only stops that.
    if (event.cancelable) event.preventDefault()
    rule.follow?.(across / width)
  }

  const end = (step: SwipeStep) => {
    listening.abort()
    if (sideways) rule.end(step)
  }

  // The touched element gets the events of its touch even when a reply has removed it from the page.
  const touched = start.target as HTMLElement
  const options = { passive: false, signal: listening.signal }
  touched.addEventListener('touchmove', move, options)
  touched.addEventListener(
    'touchend',
    () => end(across <= -SHORTEST ? 1 : across >= SHORTEST ? -1 : 0),
    options,
  )
  touched.addEventListener('touchcancel', () => end(0), options)
}
