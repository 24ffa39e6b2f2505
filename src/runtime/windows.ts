import { deliverFired, copied } from './events'
import { alignHistory } from './history'
import { dismissTop, overlays, showToast, toast, waitings } from './overlays'
import { normalId } from './pages'
import { phone } from './phone'
import {
  type Placement,
  type WindowNode,
  withDescendants,
  isOpen,
  isShown,
  makeNode,
  siblingsOf,
  stack,
  topWindow,
} from './tree'
import type { PageWindow } from './window'

export interface OpenOptions {
  /** The window's identifier, by default the page's path. If it is open already with this page, it is shown again. */
  id?: string
  /** Always a new window, even when the identifier is open. */
  fresh?: boolean
  /** Placed inside the opening window. */
  child?: Placement
  /** Over a mask; a tap on the mask is a back press. */
  popup?: Placement
  /** No movement on opening. */
  still?: boolean
  /** A child slides in from this side: 1 the right, -1 the left. */
  from?: 1 | -1
}

export type Moment = 'shown' | 'hidden' | 'paused' | 'resumed' | 'closing'
/** The `PageWindow` of each window whose page is being set up or shown. */
export const pageWindows = new Map<WindowNode, PageWindow>()

export function openWindow(path: string, extras: object, options: OpenOptions, opener?: WindowNode) {
  const page = normalId(path)
  const id = normalId(options.id ?? page)
  const host = options.child ? opener : undefined
  const siblings = host?.children ?? stack
  const open = options.fresh
    ? undefined
    : siblings.find((node) => node.id === id && node.page === page && !node.closing)
  if (open) {
    open.from = options.from
    return showNode(open)
  }

  const node = makeNode({
    id,
    page,
    kind: host ? 'child' : options.popup ? 'popup' : 'page',
    extras: copied(extras),
    placement: options.child ?? options.popup ?? {},
    host,
    opener,
    shown: false,
    animated: !options.still && !host,
    from: options.from,
  })
  siblings.push(node)
  showNode(node)
}

export function showNode(node: WindowNode) {
  const siblings = siblingsOf(node)
  if (!node.host && siblings.at(-1) !== node) {
    siblings.splice(siblings.indexOf(node), 1)
    siblings.push(node)
  }
  changeShown(node, () => (node.shown = true))
}

export const hideNode = (node: WindowNode) => changeShown(node, () => (node.shown = false))

/** Makes a change, and tells the windows that it has shown or hidden. A covered one counts as hidden. */
function changeShown(changed: WindowNode, change: () => void) {
  const visible = () => new Set([...pageWindows.keys()].filter(isVisible))
  const before = visible()
  change()
  const now = visible()
  for (const node of before) if (!now.has(node)) pageWindows.get(node)?.tell('hidden')
  for (const node of now) if (!before.has(node)) pageWindows.get(node)?.tell('shown')
  if (!changed.host) alignHistory()
}

export const rootOf = (node: WindowNode): WindowNode => (node.host ? rootOf(node.host) : node)

export function closeNode(node: WindowNode) {
  if (!isOpen(node)) return
  deliverFired()
  if (!isOpen(node)) return
  const all = [node, ...withDescendants(node.children)]
  changeShown(node, () => all.forEach((each) => (each.closing = true)))
  all.forEach((each) => pageWindows.get(each)?.end())
  if (home && !topWindow()) openWindow(home, {}, { still: true })
}

let home = ''
/** The page to begin again with when the last window has closed: a phone without one is a blank screen. */
export const setHome = (page: string) => (home = page)

export function reloadNode(node: WindowNode) {
  deliverFired()
  for (const child of [...node.children]) closeNode(child)
  pageWindows.get(node)?.end()
  node.build++
}

/**
 * A back press in a window: the rule of its topmost shown child that has one, else its own rule, else it closes.
 * The last window's leads back to the site from which its page was opened.
 */
export function backIn(node: WindowNode) {
  if (!isOpen(node)) return
  const ruled = withBackRule(node)
  if (ruled) ruled.runBackRule()
  else if (stack.some((other) => other !== node && isShown(other))) closeNode(node)
  else phone.quit()
}

/** The back arrow in a header. In a child window without a rule of its own it goes back in the host. */
export function backFrom(node: WindowNode): void {
  if (node.host && !withBackRule(node)) backFrom(node.host)
  else backIn(node)
}

function withBackRule(node: WindowNode): PageWindow | undefined {
  for (const child of node.children.toReversed()) {
    const ruled = child.shown && !child.closing ? withBackRule(child) : undefined
    if (ruled) return ruled
  }
  const own = pageWindows.get(node)
  return own?.hasBackRule() ? own : undefined
}

/** The phone's back key: it takes away what lies uppermost. */
export function pressBack() {
  if (dismissTop()) return
  const top = topWindow()
  if (top && mayLeave(top)) backIn(top)
}

/** A window can't be left while one of its pages sends: the user would never learn the outcome. */
export function mayLeave(node: WindowNode) {
  const held = [...withDescendants([rootOf(node)])].some((each) => pageWindows.get(each)?.isStaying())
  if (held && !waitings.size && !toast.text) showToast('正在处理，请稍候...')
  return !held
}

export const isSending = () => [...pageWindows.values()].some((page) => page.isStaying())

/** How many windows and dialogs are shown, each of which can be closed by a back press. */
export const countLayers = () => stack.filter(isShown).length + overlays.length

export const tellAll = (moment: 'paused' | 'resumed') =>
  [...pageWindows.values()].forEach((page) => page.tell(moment))

/** Whether the window can be seen now: nothing covers it or its hosts. */
export const isVisible = (node: WindowNode) => isShown(node) && rootOf(node) === topWindow()
