import type { WindowNode } from '../tree'
import { standing } from '../windows'

const SHORTEST = 50

/** A carousel or strip under the finger moves itself. */
function scrollsSideways(from: EventTarget | null, to: EventTarget | null) {
  for (let part = from; part instanceof Element && part !== to; part = part.parentElement)
    if (part.scrollWidth > part.clientWidth + 1 && /auto|scroll/.test(getComputedStyle(part).overflowX))
      return true
  return false
}

/** Tells a window that asks for them about swipes to the side, those over its child windows too. */
export function swipesOf(node: WindowNode) {
  let first: Touch | undefined
  return {
    start(event: TouchEvent) {
      first = event.touches.length === 1 && standing.get(node)?.hasSwipeRule() ? event.touches[0] : undefined
    },
    end(event: TouchEvent) {
      const last = event.changedTouches[0]
      if (!first || !last) return
      const across = last.clientX - first.clientX
      const down = last.clientY - first.clientY
      if (Math.abs(across) < Math.max(SHORTEST, 2 * Math.abs(down))) return
      if (scrollsSideways(event.target, event.currentTarget)) return
      // The innermost window that asks takes it.
      event.stopPropagation()
      standing.get(node)?.runSwipeRule(across < 0 ? 1 : -1)
    },
  }
}
