import { type Component, type InjectionKey, inject } from 'vue'
import type { Address } from './address'
import { chinaDate } from './chinaTime'
import { type EventName, type PayloadOf, copied, fireAt, holdEvents, takeEvents } from './events'
import { ask, dropOverlays, showToast, showToastNext, showWaiting, waitings } from './overlays'
import type { Owner } from './owner'
import { CODE_PROBLEMS, type Extras, type PagePath, fetchCode } from './pages'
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
import { isIOS } from './phone'
import { type Answer, type RequestOptions, request } from './request'
import { type WindowNode, findWindow, stack, topWindow } from './tree'
import {
  type Moment,
  type OpenOptions,
  backFrom,
  closeNode,
  hideNode,
  isVisible,
  openWindow,
  reloadNode,
  rootOf,
  pageWindows,
} from './windows'

type OpenArguments<Path extends PagePath> =
  Record<string, never> extends Extras<Path>
    ? [extras?: Extras<Path>, options?: OpenOptions]
    : [extras: Extras<Path>, options?: OpenOptions]

/** A path and each of its ends: `a/b/c`, `b/c` and `c`. */
type Ends<Path extends string> = Path | (Path extends `${string}/${infer Rest}` ? Ends<Rest> : never)

/** A target written as a literal must name a page. A window's own identifier is passed as a constant of type `string`. */
type Target<To extends string> = string extends To ? To : To & Ends<PagePath>

type Payload<Name extends EventName> =
  PayloadOf<Name> extends void
    ? []
    : void extends PayloadOf<Name>
      ? [payload?: PayloadOf<Name>]
      : [payload: PayloadOf<Name>]

/** 1 asks for what lies to the right, -1 for what lies to the left; 0 means that the swipe was given up. */
export type SwipeStep = 1 | 0 | -1

const inPhoneOrder = (yes: string, no: string) => (isIOS() ? [no, yes] : [yes, no])

const never = new Promise<never>(() => {})

/** A listener that throws is reported. The others still run, and a window that is closing closes. */
function attempt(task: () => void) {
  try {
    task()
  } catch (error) {
    reportError(error)
  }
}

/**
 * A page's way to the phone. Timers, dialogs and requests made here end or fall silent when it closes. Functions that
 * need no argument can be passed on directly: `win.after(500, win.close)`.
 */
export class PageWindow {
  private timers = new Set<ReturnType<typeof setTimeout>>()
  private listeners = new Map<string, ((payload: never) => void)[]>()
  private moments: Partial<Record<Moment, (() => void)[]>> = {}
  private backRule?: () => void
  swipeRule?: { end: (step: SwipeStep) => void; follow?: (share: number) => void }
  /** The latest answer to one of the window's requests. */
  lastAnswer?: Answer<unknown>
  private stays = 0
  private sends = 0
  private ended = false

  constructor(readonly node: WindowNode) {
    pageWindows.set(node, this)
  }

  get id() {
    return this.node.id
  }

  // Windows

  /** Opens a page, or shows it again when it is open under the same identifier. */
  open<Path extends PagePath>(page: Path, ...[extras, options]: OpenArguments<Path>) {
    this.openByPath(page, extras ?? {}, options)
  }

  /** For a page path that comes from data. */
  openByPath(path: string, extras: object = {}, options: OpenOptions = {}) {
    if (!this.ended) openWindow(path, extras, options, this.node)
  }

  isOpen = (id: string) => !!findWindow(id, this.node)

  /** Whether the user can see this window now. */
  isInSight = () => !this.ended && isVisible(this.node)

  /** Opening it again shows it as it was left. */
  hide(id: string) {
    const node = findWindow(id, this.node)
    if (node) hideNode(node)
  }

  /** Closes this window, or the one found by the identifier. */
  close = (id?: string) => {
    const node = id === undefined ? this.node : findWindow(id, this.node)
    if (node) closeNode(node)
  }

  /** Closes this window together with its hosts, whatever their rules for back. */
  leave = () => closeNode(rootOf(this.node))

  /** Closes every other window of the phone. */
  closeOthers = () => {
    const kept = new Set<WindowNode>()
    for (let node: WindowNode | undefined = this.node; node; node = node.host) kept.add(node)
    stack.filter((node) => !kept.has(node)).forEach(closeNode)
  }

  /** Builds a window's page anew, with the same extras. */
  reload = (id?: string) => {
    const node = id === undefined ? this.node : findWindow(id, this.node)
    if (node) reloadNode(node)
  }

  // Back

  /** What back does here in place of closing. */
  onBack(rule: () => void) {
    this.backRule = rule
  }

  /** Until the work is done the user can't go back, and the browser asks before it leaves. Pages have it from `useAction`. */
  async stay<T>(work: () => Promise<T>): Promise<T> {
    this.stays++
    try {
      return await work()
    } catch (error) {
      // Otherwise the waiting indicator of work that has thrown would take all taps for good.
      this.doneWaiting()
      throw error
    } finally {
      this.stays--
    }
  }

  /** The same for work that sends something: none of its requests goes out twice. */
  sending<T>(work: () => Promise<T>): Promise<T> {
    return this.stay(async () => {
      this.sends++
      try {
        return await work()
      } finally {
        this.sends--
      }
    })
  }

  isStaying = () => this.stays > 0

  /** Back ends this work, a download for instance, instead of closing the window. The promise then never resolves. */
  async untilBack<T>(work: (owner: Owner) => Promise<T>): Promise<T> {
    const rule = this.backRule
    const ends: (() => void)[] = []
    let cancelled = false
    const cancel = () => {
      cancelled = true
      this.backRule = rule
      this.doneWaiting()
      ends.forEach((end) => end())
    }
    this.backRule = cancel
    this.whenClosed(() => ends.forEach((end) => end()))
    try {
      const result = await this.whileOpen(work({ whenClosed: (end) => void ends.push(end) }))
      return cancelled ? never : result
    } finally {
      if (this.backRule === cancel) this.backRule = rule
    }
  }

  /** What the phone's back key does here. */
  back = () => backFrom(this.node)

  /** One step back in the browser's history: through the links followed in an embedded site, then like the back key. */
  stepBack() {
    history.back()
  }

  hasBackRule = () => !!this.backRule
  runBackRule = () => this.backRule?.()

  /** A swipe to the side, over child windows too. `follow` hears how far the finger is, as a share of the width. */
  onSwipe(end: (step: SwipeStep) => void, follow?: (share: number) => void) {
    this.swipeRule = { end, follow }
  }

  /** A swipe to the right is a back press. */
  backOnSwipe() {
    this.onSwipe((step) => step < 0 && this.back())
  }

  /** Moves a child window to the side; without a shift it is back in its place. */
  shift(id: string, shift?: WindowNode['shift']) {
    const node = findWindow(id, this.node)
    if (node) node.shift = shift
  }

  // Events

  /** Fires at the window found by its identifier, page path or file name; one that isn't open is skipped. */
  fire<To extends string, Name extends EventName>(to: Target<To>, event: Name, ...[payload]: Payload<Name>) {
    const node = findWindow(to, this.node)
    if (node) fireAt(node, event, payload)
  }

  /** Fires at the window this one is placed in. */
  fireHost<Name extends EventName>(event: Name, ...[payload]: Payload<Name>) {
    if (this.node.host) fireAt(this.node.host, event, payload)
  }

  /** Fires at the window that opened this one. */
  fireOpener<Name extends EventName>(event: Name, ...[payload]: Payload<Name>) {
    if (this.node.opener) fireAt(this.node.opener, event, payload)
  }

  on<Name extends EventName>(event: Name, listener: (payload: PayloadOf<Name>) => void) {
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

  private at(moment: Moment, task: () => void) {
    ;(this.moments[moment] ??= []).push(task)
  }

  tell(moment: Moment) {
    this.moments[moment]?.forEach(attempt)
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

  /** For work that must not delay the next frame. */
  afterPaint(task: () => void) {
    requestAnimationFrame(() => requestAnimationFrame(() => this.ended || task()))
  }

  sleep = (milliseconds: number) => new Promise<void>((resolve) => this.after(milliseconds, resolve))

  // Requests

  /** The result of some work. It never resolves once the window has closed, so the page's code doesn't go on. */
  async whileOpen<T>(work: Promise<T>): Promise<T> {
    const result = await work
    return this.ended ? never : result
  }

  /** What a poor network loses is asked for once more, unseen, unless the window is sending something. */
  async request<Body>(address: Address<Body>, options?: RequestOptions) {
    const answer = await this.whileOpen(request(address, { again: !this.sends, ...options }))
    this.lastAnswer = answer
    return answer
  }

  /** Called by the window layer when the page is mounted. */
  ready() {
    takeEvents(this.node, (event, payload) => {
      for (const listener of this.listeners.get(event) ?? [])
        attempt(() => listener(copied(payload) as never))
    })
    if (isVisible(this.node)) this.tell('shown')
  }

  // Dialogs

  toast(text: string) {
    if (text) showToast(text)
  }

  /** For what the user isn't waiting for. It mustn't replace the outcome of what they have just done. */
  remark(text: string) {
    if (text) showToastNext(text)
  }

  async alert(text: string, title = '', button = '确定') {
    await this.ask(MessageDialog, { text, title, buttons: [button] })
  }

  /** Closes the window, and tells the reason in the one beneath: a dialog of its own would close with it. */
  closeWithAlert(text: string) {
    this.close()
    const beneath = topWindow()
    if (beneath) void pageWindows.get(beneath)?.alert(text)
  }

  /** Yes or no, with the buttons in the phone's own order. Back says no. */
  async confirm(text: string, title = '提示', yes = '确定', no = '取消') {
    const buttons = inPhoneOrder(yes, no)
    const answer = await this.ask<{ index: number }>(MessageDialog, { text, title, buttons, yes })
    return answer?.index === buttons.indexOf(yes)
  }

  /** Asks which of several ways to go on. Answers with the index of the button; -1 when dismissed. */
  async choose(text: string, title: string, buttons: string[]) {
    return (await this.ask<{ index: number }>(MessageDialog, { text, title, buttons }))?.index ?? -1
  }

  /** Answers with what was entered; nothing when cancelled. */
  async prompt(
    text: string,
    title: string,
    hint: string,
    kind: 'text' | 'password' | 'tel' = 'text',
    entered = '',
  ) {
    const buttons = inPhoneOrder('确定', '取消')
    const answer = await this.ask<{ index: number; value: string }>(MessageDialog, {
      text,
      title,
      hint,
      buttons,
      kind,
      entered,
    })
    return answer?.index === buttons.indexOf('确定') ? answer.value : undefined
  }

  /** Answers with the index of the button; -1 when cancelled. */
  async actionSheet(buttons: string[], title = '', cancel = '取消') {
    return (await this.ask<number>(ActionSheet, { buttons, title, cancel })) ?? -1
  }

  /** An action sheet of what can be done; entries without a task are left out: `{ 删除: isOwn && remove }`. */
  async menu(entries: Record<string, (() => unknown) | false | undefined>) {
    const offered = Object.entries(entries).flatMap(([label, task]) => (task ? [{ label, task }] : []))
    await offered[await this.actionSheet(offered.map(({ label }) => label))]?.task()
  }

  /** Shows a dialog, picker or viewer above all windows; answers with nothing when it is dismissed. */
  ask<T>(view: Component, props: Record<string, unknown> = {}) {
    return ask<T>(this.node, view, props)
  }

  /** The same for a view whose code is still to be loaded: `fetchAndAsk(() => import('./Card.vue'))`. */
  async fetchAndAsk<T>(fetchView: () => Promise<{ default: Component }>, props?: Record<string, unknown>) {
    this.wait()
    const view = await this.whileOpen(fetchCode(fetchView))
    this.doneWaiting()
    if (view.ok) return this.ask<T>(view.code.default, props)
    this.toast(CODE_PROBLEMS[view.reason])
  }

  /** Answers with the chosen option of each column; nothing when cancelled. */
  pickColumns(columns: PickerColumns, chosen: PickerValue[] = [], title = '', names?: string[]) {
    return this.fetchAndAsk<PickerOption[]>(() => import('./overlay/PickerSheet.vue'), {
      columns,
      chosen,
      title,
      names,
    })
  }

  /** Answers with the chosen option, as it was given; nothing when cancelled. */
  async pick<Option extends PickerOption>(options: Option[], chosen?: PickerValue, title = '') {
    const answer = await this.pickColumns(() => [options], chosen === undefined ? [] : [chosen], title)
    return answer?.[0] as Option | undefined
  }

  async pickDate(
    kind: DateKind,
    start: Date,
    from = chinaDate(1900),
    to = chinaDate(2099, 12, 31, 23, 59),
    title = '',
  ) {
    const { columns, chosen, names } = dateColumns(kind, from, to, start)
    const answer = await this.pickColumns(columns, chosen, title, names)
    return answer && chosenDate(kind, answer, start)
  }

  /** Shows the waiting indicator, which takes all taps. Called again, it changes the text. */
  wait(text = '') {
    if (!this.ended) showWaiting(this.node, text)
  }

  doneWaiting = () => {
    waitings.delete(this.node)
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
    if (pageWindows.get(this.node) === this) pageWindows.delete(this.node)
  }
}

export const windowKey: InjectionKey<PageWindow> = Symbol('window')

/** The window of the page being set up. */
export function useWindow() {
  const own = inject(windowKey)
  if (!own) throw new Error('useWindow() belongs into the set-up of a page or component')
  return own
}

/** Makes a value once for each window, when it is first asked for. */
export function perWindow<T>(make: () => T): () => T {
  const made = new WeakMap<PageWindow, T>()
  return () => {
    const own = useWindow()
    if (!made.has(own)) made.set(own, make())
    return made.get(own)!
  }
}
