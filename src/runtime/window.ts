import { type Component, type InjectionKey, defineAsyncComponent, inject } from 'vue'
import type { Address } from './address'
import { type EventName, type Events, copied, deliverFired, fireAt, holdEvents, takeEvents } from './events'
import { alignHistory } from './history'
import { ask, dismissTop, dropOverlays, overlays, showToast, waitings } from './overlays'
import { type Extras, type Json, type JsonRecord, type PagePath, normalId } from './pages'
import ActionSheet from './overlay/ActionSheet.vue'
import MessageDialog from './overlay/MessageDialog.vue'
import {
  type DateKind,
  type PickerColumns,
  type PickerOption,
  type PickerValue,
  chosenDate,
  dateColumns,
} from './overlay/columns'
import { type RequestOptions, request } from './request'
import {
  type Placement,
  type WindowNode,
  below,
  findWindow,
  isOpen,
  isShown,
  makeNode,
  siblingsOf,
  stack,
  topWindow,
} from './tree'

export interface OpenOptions {
  /** Its page path unless given. An open identifier with the same page is shown again. */
  id?: string
  /** Always a new window, even when the identifier is open. */
  fresh?: boolean
  /** Made ready now, shown later with `show`, and hidden again by back. */
  hidden?: boolean
  /** Placed inside the opening window. */
  child?: Placement
  /** Over a mask; a tap on the mask is a back press unless the page says otherwise. */
  popup?: Placement
  /** No movement on opening. */
  still?: boolean
  /** A child slides in from this side: 1 the right, -1 the left. */
  from?: 1 | -1
}

type OpenArguments<Path extends PagePath> =
  Record<string, never> extends Extras<Path>
    ? [extras?: Extras<Path>, options?: OpenOptions]
    : [extras: Extras<Path>, options?: OpenOptions]

type Payload<Name extends EventName> = Events[Name] extends void ? [] : [payload: Events[Name]]
type Moment = 'shown' | 'hidden' | 'paused' | 'resumed' | 'closing' | 'mask'

const PickerSheet = defineAsyncComponent(() => import('./overlay/PickerSheet.vue'))

const never = new Promise<never>(() => {})
const current = new Map<WindowNode, PageWindow>()

/**
 * A page's own window: its way to the phone. Timers, listeners, dialogs and requests made here belong to it, and end
 * or fall silent when it closes.
 */
export class PageWindow {
  private timers = new Set<ReturnType<typeof setTimeout>>()
  private listeners = new Map<string, ((payload: never) => void)[]>()
  private moments: Partial<Record<Moment, (() => void)[]>> = {}
  private backRule?: () => void
  private swipeRule?: (step: 1 | -1) => void
  private holds = 0
  private heldTaps: (() => void)[] = []
  private stands = false
  private ended = false

  constructor(readonly node: WindowNode) {
    current.set(node, this)
  }

  get id() {
    return this.node.id
  }

  // Windows

  /** Opens a page, or shows it again when it is open under the same identifier. */
  open<Path extends PagePath>(page: Path, ...[extras, options]: OpenArguments<Path>) {
    this.openByPath(page, (extras ?? {}) as JsonRecord, options)
  }

  /** For a page path that comes from data. */
  openByPath(path: string, extras: JsonRecord = {}, options: OpenOptions = {}) {
    if (!this.ended) openWindow(path, extras, options, this.node)
  }

  isOpen = (id: string) => !!findWindow(id, this.node)

  /** Shows a window that was made ready or hidden. */
  show(id: string) {
    const node = findWindow(id, this.node)
    if (node) showNode(node)
  }

  hide(id: string) {
    const node = findWindow(id, this.node)
    if (node) hideNode(node)
  }

  /** Closes this window, or the one found by the identifier. */
  close(id?: string) {
    const node = id === undefined ? this.node : findWindow(id, this.node)
    if (node) closeNode(node)
  }

  /** Closes every other window of the phone. */
  closeOthers() {
    const kept = new Set<WindowNode>()
    for (let node: WindowNode | undefined = this.node; node; node = node.host) kept.add(node)
    stack.filter((node) => !kept.has(node)).forEach(closeNode)
  }

  /** Builds a window's page anew, with the same extras. */
  reload(id?: string) {
    const node = id === undefined ? this.node : findWindow(id, this.node)
    if (node) reloadNode(node)
  }

  // Back

  /** What back does here in place of closing. */
  onBack(rule: () => void) {
    this.backRule = rule
  }

  /** Back does nothing here until the work is done: whoever left would never hear how it went. */
  async stay<T>(work: Promise<T>): Promise<T> {
    const [rule, nothing] = [this.backRule, () => {}]
    this.backRule = nothing
    try {
      return await work
    } finally {
      if (this.backRule === nothing) this.backRule = rule
    }
  }

  /** The header's back control: the same as the phone's back key. */
  back = () => backIn(this.node)

  /** For pages with an embedded site: steps back in it first, and is a back press when it can't. */
  stepBack() {
    history.back()
  }

  hasBackRule = () => !!this.backRule
  runBackRule = () => this.backRule?.()

  /** A swipe to the side, over child windows too: 1 asks for what lies to the right, -1 for what lies to the left. */
  onSwipe(rule: (step: 1 | -1) => void) {
    this.swipeRule = rule
  }

  hasSwipeRule = () => !!this.swipeRule
  runSwipeRule = (step: 1 | -1) => this.swipeRule?.(step)

  // Events

  /** Fires at the window found by its identifier or page path; one that isn't open is skipped. */
  fire<Name extends EventName>(to: string, event: Name, ...[payload]: Payload<Name>) {
    const node = findWindow(to, this.node)
    if (node) fireAt(node, event, payload as Json)
  }

  /** Fires at the window this one is placed in. */
  fireHost<Name extends EventName>(event: Name, ...[payload]: Payload<Name>) {
    if (this.node.host) fireAt(this.node.host, event, payload as Json)
  }

  /** Fires at the window that opened this one. */
  fireOpener<Name extends EventName>(event: Name, ...[payload]: Payload<Name>) {
    if (this.node.opener) fireAt(this.node.opener, event, payload as Json)
  }

  on<Name extends EventName>(event: Name, listener: (payload: Events[Name]) => void) {
    this.listeners.set(event, [...(this.listeners.get(event) ?? []), listener as (payload: never) => void])
  }

  // Life

  /** Each time the window comes to the screen, the first time included. */
  onShown = (task: () => void) => this.at('shown', task)
  onHidden = (task: () => void) => this.at('hidden', task)
  /** The app goes to the background, or comes back. */
  onPaused = (task: () => void) => this.at('paused', task)
  onResumed = (task: () => void) => this.at('resumed', task)
  /** For what must be released: streams, object addresses, sound. */
  whenClosed = (task: () => void) => (this.ended ? task() : this.at('closing', task))
  /** In place of a back press when the mask around a popup is tapped. */
  onMask = (task: () => void) => this.at('mask', task)

  private at(moment: Moment, task: () => void) {
    ;(this.moments[moment] ??= []).push(task)
  }

  tell(moment: Moment) {
    const tasks = this.moments[moment] ?? []
    tasks.forEach((task) => task())
    return tasks.length > 0
  }

  // Time

  after(milliseconds: number, task: () => void) {
    if (this.ended) return () => {}
    const timer = setTimeout(() => {
      this.timers.delete(timer)
      task()
    }, milliseconds)
    this.timers.add(timer)
    return () => {
      clearTimeout(timer)
      this.timers.delete(timer)
    }
  }

  every(milliseconds: number, task: () => void) {
    if (this.ended) return () => {}
    const timer = setInterval(task, milliseconds)
    this.timers.add(timer)
    return () => {
      clearInterval(timer)
      this.timers.delete(timer)
    }
  }

  sleep = (milliseconds: number) => new Promise<void>((resolve) => this.after(milliseconds, resolve))

  // Requests

  /** An answer that comes after the window has closed never resumes the page's code. */
  async mine<T>(work: Promise<T>): Promise<T> {
    const result = await work
    return this.ended ? never : result
  }

  request<Body>(address: Address<Body>, options?: RequestOptions) {
    return this.mine(request(address, options))
  }

  /** Taps and events that come until the work is done run after it. For what is described as blocking. */
  async hold<T>(work: Promise<T>): Promise<T> {
    if (this.holds++ === 0) holdEvents(this.node)
    try {
      return await this.mine(work)
    } finally {
      this.holds--
      this.takeEvents()
      if (this.holds === 0) this.heldTaps.splice(0).forEach((tap) => tap())
    }
  }

  /** True when the tap was put off because the page is held up. */
  putOff(tap: () => void) {
    if (this.holds === 0) return false
    this.heldTaps.push(tap)
    return true
  }

  /** Called by the window layer when the page stands. */
  ready() {
    this.stands = true
    this.takeEvents()
    if (isVisible(this.node)) this.tell('shown')
  }

  private takeEvents() {
    if (!this.stands || this.holds > 0) return
    takeEvents(this.node, (event, payload) => {
      for (const listener of this.listeners.get(event) ?? []) listener(copied(payload) as never)
    })
  }

  // Dialogs

  toast(text: string) {
    if (text) showToast(text)
  }

  async alert(text: string, title = '', button = '确定') {
    await this.ask(MessageDialog, { text, title, buttons: [button] })
  }

  /** Closes, and tells the reason over the window that lay beneath: a dialog of its own would go with it. */
  closeWithAlert(text: string) {
    this.close()
    const beneath = topWindow()
    if (beneath) void current.get(beneath)?.alert(text)
  }

  /** Answers with the index of the button; -1 when dismissed. */
  async confirm(text: string, title: string, buttons: string[]) {
    return (await this.ask<{ index: number }>(MessageDialog, { text, title, buttons }))?.index ?? -1
  }

  async prompt(
    text: string,
    title: string,
    hint: string,
    buttons: string[],
    kind: 'text' | 'password' | 'tel' = 'text',
  ) {
    const answer = await this.ask<{ index: number; value: string }>(MessageDialog, {
      text,
      title,
      hint,
      buttons,
      kind,
    })
    return answer ?? { index: -1, value: '' }
  }

  /** Answers with the index of the button; -1 when cancelled. */
  async actionSheet(buttons: string[], title = '', cancel = '取消') {
    return (await this.ask<number>(ActionSheet, { buttons, title, cancel })) ?? -1
  }

  /** Shows a dialog, picker or viewer above all windows; answers with nothing when it is dismissed. */
  ask<T>(view: Component, props: Record<string, unknown> = {}) {
    return ask<T>(this.node, view, props)
  }

  /** Answers with the chosen option of each column; nothing when cancelled. */
  pickColumns(columns: PickerColumns, chosen: PickerValue[] = [], title = '') {
    return this.ask<PickerOption[]>(PickerSheet, { columns, chosen, title })
  }

  async pick(options: PickerOption[], chosen?: PickerValue, title = '') {
    return (await this.pickColumns(() => [options], chosen === undefined ? [] : [chosen], title))?.[0]
  }

  async pickDate(
    kind: DateKind,
    start: Date,
    from = new Date(1900, 0, 1),
    to = new Date(2099, 11, 31, 23, 59),
    title = '',
  ) {
    const { columns, chosen } = dateColumns(kind, from, to, start)
    const answer = await this.pickColumns(columns, chosen, title)
    return answer && chosenDate(kind, answer, start)
  }

  /** The waiting indicator; taps wait for it to go. Showing it again changes its text. */
  wait(text = '') {
    const shown = waitings.find((waiting) => waiting.owner.key === this.node.key)
    if (shown) shown.text = text
    else if (!this.ended) waitings.push({ owner: this.node, text })
  }

  doneWaiting() {
    const place = waitings.findIndex((waiting) => waiting.owner.key === this.node.key)
    if (place >= 0) waitings.splice(place, 1)
  }

  /** Called by the window layer when the page goes, by closing or by being built anew. */
  end() {
    if (this.ended) return
    this.tell('closing')
    this.ended = true
    this.timers.forEach(clearTimeout)
    this.listeners.clear()
    this.moments = {}
    this.backRule = this.swipeRule = undefined
    holdEvents(this.node)
    dropOverlays(this.node)
    if (current.get(this.node) === this) current.delete(this.node)
  }
}

export function openWindow(path: string, extras: JsonRecord, options: OpenOptions, opener?: WindowNode) {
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
    keptReady: !!options.hidden,
    animated: !options.still && !host,
    from: options.from,
  })
  siblings.push(node)
  if (!options.hidden) showNode(node)
}

function showNode(node: WindowNode) {
  const siblings = siblingsOf(node)
  if (!node.host && siblings.at(-1) !== node) {
    siblings.splice(siblings.indexOf(node), 1)
    siblings.push(node)
  }
  changeShown(() => (node.shown = true))
}

const hideNode = (node: WindowNode) => changeShown(() => (node.shown = false))

/** Tells every window whose place on the screen changed. A covered one counts as hidden. */
function changeShown(change: () => void) {
  const visible = () => new Set([...current.keys()].filter(isVisible))
  const before = visible()
  change()
  const now = visible()
  for (const node of before) if (!now.has(node)) current.get(node)?.tell('hidden')
  for (const node of now) if (!before.has(node)) current.get(node)?.tell('shown')
  alignHistory()
}

const rootOf = (node: WindowNode): WindowNode => (node.host ? rootOf(node.host) : node)

export function closeNode(node: WindowNode) {
  if (!isOpen(node)) return
  deliverFired()
  if (!isOpen(node)) return
  const all = [node, ...below(node.children)]
  changeShown(() => all.forEach((each) => (each.closing = true)))
  all.forEach((each) => current.get(each)?.end())
  if (home && !topWindow()) openWindow(home, {}, { still: true })
}

let home = ''
/** The page to begin again with when the last window has closed: a phone without one is a blank screen. */
export const setHome = (page: string) => (home = page)

export function reloadNode(node: WindowNode) {
  deliverFired()
  for (const child of [...node.children]) closeNode(child)
  current.get(node)?.end()
  node.build++
}

/** One back press in a window: its topmost shown child with a rule of its own, else its own rule, else it goes. */
export function backIn(node: WindowNode) {
  if (!isOpen(node)) return
  const ruled = withBackRule(node)
  if (ruled) ruled.runBackRule()
  else if (node.keptReady) hideNode(node)
  else if (node.host || stack.some((other) => other !== node && isShown(other))) closeNode(node)
}

function withBackRule(node: WindowNode): PageWindow | undefined {
  for (const child of node.children.toReversed()) {
    const ruled = child.shown && !child.closing ? withBackRule(child) : undefined
    if (ruled) return ruled
  }
  const own = current.get(node)
  return own?.hasBackRule() ? own : undefined
}

/** The phone's back key: it takes away what lies uppermost. */
export function pressBack() {
  if (dismissTop()) return
  const top = topWindow()
  if (top) backIn(top)
}

/** How many things back can take away. */
export const countLayers = () => stack.filter(isShown).length + overlays.length

export const tellAll = (moment: 'paused' | 'resumed') =>
  [...current.values()].forEach((page) => page.tell(moment))

export const pageWindow = (node: WindowNode) => current.get(node)

/** Whether the window can be seen now: nothing covers it or its hosts. */
export const isVisible = (node: WindowNode) => isShown(node) && rootOf(node) === topWindow()

export const windowKey: InjectionKey<PageWindow> = Symbol('window')

/** The window of the page being set up. */
export function useWindow() {
  const own = inject(windowKey)
  if (!own) throw new Error('useWindow() belongs into the set-up of a page or component')
  return own
}

/** Computed once per window, the first time it is asked for, and fixed until the page is opened again. */
export function perWindow<T>(make: () => T): () => T {
  const made = new WeakMap<PageWindow, T>()
  return () => {
    const own = useWindow()
    if (!made.has(own)) made.set(own, make())
    return made.get(own)!
  }
}
