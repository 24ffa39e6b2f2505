import { shallowReactive } from 'vue'
import { normalId } from './pages'

/**
 * Where a popup lies on the screen, or a child window inside its host. Without `top` and `height` it fills the room
 * that the host's page leaves free, below its header and bars. Numbers are pixels.
 */
export interface Placement {
  top?: number | string
  bottom?: number | string
  left?: number | string
  right?: number | string
  height?: number | string
  /** Among the children of one host, a higher one covers the others. */
  level?: number
  /** See-through: what lies beneath shows, and takes the taps, wherever its page draws nothing. */
  clear?: boolean
}

export type Kind = 'page' | 'child' | 'popup'

export interface WindowNode {
  readonly key: number
  readonly id: string
  readonly page: string
  readonly kind: Kind
  readonly extras: object
  readonly placement: Placement
  /** The window it is placed in. */
  readonly host?: WindowNode
  readonly opener?: WindowNode
  readonly children: WindowNode[]
  shown: boolean
  readonly animated: boolean
  /** The side it slid in from when last shown: 1 the right, -1 the left. */
  from?: 1 | -1
  /** Moved to the side by a share of its width; at once, or within so many milliseconds. */
  shift?: { share: number; within?: number }
  /** Its opening movement has ended, so what it covers needn't be painted. */
  settled: boolean
  closing: boolean
  /** How often its page was built anew. */
  build: number
}

/** All windows of the phone, the newest last. */
export const stack: WindowNode[] = shallowReactive([])

let lastKey = 0

export function makeNode(
  given: Omit<WindowNode, 'key' | 'children' | 'settled' | 'closing' | 'build'>,
): WindowNode {
  return shallowReactive({
    ...given,
    key: ++lastKey,
    children: shallowReactive([]),
    settled: false,
    closing: false,
    build: 0,
  })
}

export const siblingsOf = (node: WindowNode) => node.host?.children ?? stack

/** Removes a closed window once it has slid away. */
export function removeNode(node: WindowNode) {
  const siblings = siblingsOf(node)
  const place = siblings.indexOf(node)
  if (place >= 0) siblings.splice(place, 1)
}

export const isOpen = (node: WindowNode) => !node.closing && siblingsOf(node).includes(node)

/** Whether neither the window nor one of its hosts is hidden. Another window may still cover it. */
export const isShown = (node: WindowNode): boolean =>
  node.shown && !node.closing && (!node.host || isShown(node.host))

/** The uppermost shown window of the phone. */
export const topWindow = () => stack.findLast(isShown)

/** Open windows and all that is placed in them, the newest first. */
export function* withDescendants(nodes: WindowNode[]): Generator<WindowNode> {
  for (const node of nodes.toReversed()) {
    if (node.closing) continue
    yield node
    yield* withDescendants(node.children)
  }
}

/** All open windows, those nearest to `from` first: children, siblings, then outwards through hosts and openers. */
function* nearestFirst(from?: WindowNode): Generator<WindowNode> {
  const seen = new Set<WindowNode>()
  const next: WindowNode[] = from ? [from] : []
  for (let node = next.shift(); node; node = next.shift()) {
    if (seen.has(node)) continue
    seen.add(node)
    yield* withDescendants(node.children)
    if (node.host) yield* withDescendants(node.host.children)
    if (!node.closing) yield node
    if (node.host) next.push(node.host)
    if (node.opener) next.push(node.opener)
  }
  yield* withDescendants(stack)
}

/** Finds an open window by its identifier in any form or, failing that, by its page's path or file name. */
export function findWindow(id: string, from?: WindowNode): WindowNode | undefined {
  const wanted = normalId(id)
  const nearest = [...nearestFirst(from)]
  return (
    nearest.find((node) => node.id === wanted) ??
    nearest.find((node) => node.page === wanted) ??
    nearest.find((node) => node.page.endsWith(`/${wanted}`))
  )
}
