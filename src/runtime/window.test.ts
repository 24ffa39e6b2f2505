/*
 * Runs the window layer in a mounted `PhoneScreen`, with small pages made on the spot in place of
 * real ones, and checks opening, closing, back, events, dialogs and toasts. A test registers its
 * pages, opens them one after another and then acts through the `PageWindow` that each page left
 * in `opened`. What pages hear of `ping` gathers in `taken`. The stack of windows is shared by all
 * tests, so each one is cleared away before the next. Time is faked: timers move only when a test
 * advances them, and promises only while it awaits, mostly through `settle`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Component, createApp, defineComponent, h, nextTick } from 'vue'
import { overlays, toast } from './overlays'
import { setPages } from './pages'
import { phone } from './phone'
import { stack } from './tree'
import PhoneScreen from './view/PhoneScreen.vue'
import { type PageWindow, useWindow } from './window'
import { closeNode, openWindow, pressBack } from './windows'

/**
 * Adds `ping` to the event types, so that `on` and `fire` accept it here and check its payload.
 */
declare module './events' {
  interface Events {
    ping: { count: number; list?: number[] }
  }
}

/**
 * Holds the latest window for each page name. A second opening under the same name overwrites the
 * first, so a test that needs both must keep the earlier one itself. It isn't emptied between
 * tests.
 */
const opened: Record<string, PageWindow> = {}
const taken: unknown[] = []

/** A page that shows its title and notes what it hears. */
const page = (name: string, setup: (win: PageWindow, props: Record<string, unknown>) => void = () => {}) =>
  defineComponent({
    props: { title: String, tags: Array },
    // The window is noted before the test's own set-up runs, so it can be reached even when that
    // throws. The listener is in place before mounting, when `ready` hands over the events that
    // have waited.
    setup(props) {
      const win = useWindow()
      opened[name] = win
      win.on('ping', (payload) => taken.push([name, payload]))
      setup(win, props)
      return () => h('p', `${name}:${props.title ?? ''}`)
    },
  })

/**
 * A function counts as a loader and is called only when the page is fetched, which lets a test
 * delay the arrival. A component must therefore be given as an object.
 */
const pages = (files: Record<string, Component | (() => Promise<Component>)>) =>
  setPages(
    Object.fromEntries(
      Object.entries(files).map(([path, file]) => [
        `./pages/${path}.vue`,
        async () => ({
          default: typeof file === 'function' ? await (file as () => Promise<Component>)() : file,
        }),
      ]),
    ),
  )

/**
 * Loading, mounting and delivering events take several promises and redraws in a row, so one
 * `nextTick` is not enough. No timer is used, as it would stand still under the faked clock.
 */
const settle = async () => {
  for (let turn = 0; turn < 8; turn++) {
    await Promise.resolve()
    await nextTick()
  }
}

let app: ReturnType<typeof createApp>

// The clock is faked before the app is mounted, so that timers set while mounting are faked too.
beforeEach(() => {
  vi.useFakeTimers()
  taken.length = 0
  app = createApp(PhoneScreen)
  app.mount(document.body.appendChild(document.createElement('div')))
})

afterEach(async () => {
  // Windows close while the clock is still faked, since `end` must clear their timers with the
  // same functions that set them.
  stack.forEach(closeNode)
  await settle()
  app.unmount()
  // Emptied in place, because the window layer holds this same array.
  stack.splice(0)
  vi.useRealTimers()
})

/**
 * `from` becomes the opener. Without it a `child` placement has no host, and the page opens as a
 * window on the stack.
 */
async function open(path: string, extras: object = {}, options = {}, from?: PageWindow) {
  openWindow(path, extras, options, from?.node)
  await settle()
}

/** A user's tap comes later than the drawing of what it hits. */
function tap(selector: string) {
  // The faked clock stands still, so without this step the click would carry the same time as the
  // drawing.
  vi.advanceTimersByTime(20)
  document.querySelector<HTMLElement>(selector)!.click()
}

test('after closing and reopening nothing of the first opening is left', async () => {
  let ticks = 0
  let answers = 0
  let answer = () => {}
  // The resolver is taken out of the promise so that the work can finish after the window has
  // closed.
  const late = new Promise<void>((resolve) => (answer = resolve))
  pages({
    list: page('list'),
    'news/detail': page('detail', (win) => {
      win.every(100, () => ticks++)
      void win.whileOpen(late).then(() => answers++)
    }),
  })
  await open('list')
  await open('news/detail', {}, {}, opened.list)
  vi.advanceTimersByTime(100)
  expect(ticks).toBe(1)

  const first = opened.detail!
  first.close()
  await settle()
  answer()
  await settle()
  // An interval still running would add ten ticks here. The late answer doesn't count because
  // `whileOpen` never resolves after `end`.
  vi.advanceTimersByTime(1000)
  expect([ticks, answers]).toEqual([1, 0])

  await open('news/detail', {}, {}, opened.list)
  expect(opened.detail).not.toBe(first)
  // The cast to `string` passes by the check that a literal target names a known page. A listener
  // left from the first opening would put a second entry into `taken`.
  opened.list!.fire('news/detail' as string, 'ping', { count: 1 })
  await settle()
  expect(taken).toEqual([['detail', { count: 1 }]])
})

test('windows share nothing: extras and payloads are copies', async () => {
  let seen: unknown
  pages({ list: page('list'), detail: page('detail', (_win, props) => (seen = props.tags)) })
  const tags = ['a']
  await open('list')
  await open('detail', { tags }, {}, opened.list)
  // `seen` is the very array the page was given, so a shared one would now hold `b` as well.
  tags.push('b')
  const payload = { count: 1, list: [1] }
  opened.list!.fire('detail', 'ping', payload)
  // Changed after firing but before settling: a copy made only at a later delivery would hold `[1,
  // 2]`.
  payload.list.push(2)
  await settle()
  expect(seen).toEqual(['a'])
  expect(taken).toEqual([['detail', { count: 1, list: [1] }]])
})

// The first three name the window by its page, the last two by the identifier it was opened with.
// Leading dots and `.html` make no difference.
test.each([
  'public/scan_scan',
  './public/scan_scan',
  '../../public/scan_scan.html',
  'scanner.html',
  '../scanner',
])('an event reaches a window called %s', async (name) => {
  pages({ list: page('list'), 'public/scan_scan': page('scan') })
  await open('list')
  await open('public/scan_scan', {}, { id: 'scanner.html' }, opened.list)
  opened.list!.fire(name, 'ping', { count: 1 })
  await settle()
  expect(taken).toHaveLength(1)
})

test('of two windows with one identifier the nearest is meant', async () => {
  pages({ host: page('host'), other: page('other'), tab: page('tab') })
  await open('other')
  await open('tab', { title: 'far' }, { id: 'list', child: {} }, opened.other)
  // Kept now, because opening the second tab overwrites `opened.tab`. That one is a new window
  // despite the same page and identifier, as `openWindow` looks for an open one only among the
  // siblings.
  const far = opened.tab!
  await open('host', {}, {}, opened.other)
  await open('tab', { title: 'near' }, { id: 'list', child: {} }, opened.host)
  const near = opened.tab!
  opened.host!.close('list')
  expect([far.isOpen('list'), near.node.closing, far.node.closing]).toEqual([true, true, false])
})

test('a window is found by its identifier, else by its page or the file name of that', async () => {
  pages({ 'a/list': page('page'), other: page('other') })
  await open('a/list')
  const win = opened.page!
  // `ist` ends the path too, but only whole parts between slashes count.
  expect(['a/list', 'list.html', 'ist'].map(win.isOpen)).toEqual([true, true, false])
  // Now `list` is both this window's identifier and the file name of `a/list`; the identifier
  // wins.
  await open('other', {}, { id: 'list' })
  win.close('list')
  expect([win.node.closing, opened.other!.node.closing]).toEqual([false, true])
})

test('an open identifier is shown again, but only for the same page', async () => {
  pages({ a: page('a'), b: page('b') })
  await open('a', {}, { id: 'same' })
  await open('b')
  // `same.html` and `same` are one identifier, so the first window moves to the top and the stack
  // goes from `a, b` to `b, a`.
  await open('a', {}, { id: 'same.html' })
  expect(stack.map((node) => node.page)).toEqual(['b', 'a'])
  await open('b', {}, { id: 'same' })
  expect(stack.map((node) => node.id)).toEqual(['b', 'same', 'same'])
})

test('events for a page that is still loading wait for it, and those fired before closing arrive', async () => {
  let arrive = (_page: Component) => {}
  pages({ list: page('list'), slow: () => new Promise<Component>((resolve) => (arrive = resolve)) })
  await open('list')
  await open('slow', {}, {}, opened.list)
  opened.list!.fire('slow' as string, 'ping', { count: 1 })
  // The sender closes right after firing. `closeNode` delivers what has been fired before it ends
  // any window, so the event isn't lost with its sender.
  opened.list!.close()
  await settle()
  expect(taken).toEqual([])
  arrive(page('slow'))
  await settle()
  expect(taken).toEqual([['slow', { count: 1 }]])
})

test('back: a dialog first, then the rule of a shown child, then the window; the last one leads out', async () => {
  const rule = vi.fn()
  const quit = vi.spyOn(phone, 'quit').mockReturnValue()
  pages({ main: page('main'), tab: page('tab', (win) => win.onBack(rule)), detail: page('detail') })
  await open('main')
  await open('tab', {}, { child: {} }, opened.main)
  await open('detail', {}, {}, opened.main)
  const answer = opened.detail!.choose('要删除吗？', '提示', ['取消', '确定'])
  pressBack()
  expect(await answer).toBe(-1)
  expect(stack.at(-1)!.closing).toBe(false)

  pressBack()
  expect(stack.find((node) => node.page === 'detail')!.closing).toBe(true)
  pressBack()
  expect(rule).toHaveBeenCalledOnce()
  // A hidden child's rule no longer counts. `main` has none of its own and no other window is
  // shown, so the next press quits instead of closing it.
  opened.main!.hide('tab')
  expect(quit).not.toHaveBeenCalled()
  pressBack()
  expect(quit).toHaveBeenCalledOnce()
  expect(opened.main!.node.closing).toBe(false)
})

test("the header's arrow in a tab leads out of its host", async () => {
  pages({ main: page('main'), points: page('points'), tab: page('tab') })
  await open('main')
  await open('points', {}, {}, opened.main)
  await open('tab', {}, { child: {} }, opened.points)
  // The tab has no rule, so `backFrom` passes the press to its host `points`, which closes because
  // `main` is still shown beneath.
  opened.tab!.back()
  expect(opened.points!.node.closing).toBe(true)
  expect(opened.main!.node.closing).toBe(false)
})

test('dialogs and indicators vanish with the window that asked', async () => {
  pages({ main: page('main'), form: page('form') })
  await open('main')
  await open('form', {}, {}, opened.main)
  void opened.form!.alert('失败', '提示')
  opened.form!.wait('正在提交...')
  await settle()
  expect(document.body.textContent).toContain('正在提交...')
  opened.form!.close()
  await settle()
  expect(document.body.textContent).not.toMatch(/失败|正在提交/)
})

test('an indicator goes with the work that shows it, also when that throws', async () => {
  pages({ form: page('form') })
  await open('form')
  const form = opened.form!
  const upload = form.stay(async () => {
    // Nothing here calls `doneWaiting`; `stay` does so when the work throws, then passes the error
    // on.
    form.wait('图片正在上传...')
    await settle()
    expect(document.body.textContent).toContain('图片正在上传')
    throw new Error('unreadable')
  })
  await expect(upload).rejects.toThrow('unreadable')
  await settle()
  expect(document.body.textContent).not.toContain('图片正在上传')
  expect(form.isStaying()).toBe(false)
})

test('what a window asks while it waits can be answered, and it waits on', async () => {
  pages({ main: page('main') })
  await open('main')
  const main = opened.main!
  main.wait('正在提交...')
  void main.alert('确定吗？')
  await settle()
  // The dialog hides the indicator without ending it; once answered, the indicator comes back.
  expect(document.body.textContent).not.toContain('正在提交')
  tap('.dialog-main')
  await settle()
  expect(document.body.textContent).toContain('正在提交...')
  main.after(500, main.doneWaiting)
  vi.advanceTimersByTime(500)
  await settle()
  expect(document.body.textContent).not.toContain('正在提交')
})

test('a page that throws shows it in its own window, and a reload builds it anew', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Read at each set-up, so clearing it before the tap lets the rebuilt page succeed. `bad:x` then
  // shows that the title outlived the reload.
  let broken = true
  pages({
    main: page('main'),
    bad: page('bad', () => {
      if (broken) throw new Error('broken page')
    }),
  })
  await open('main')
  await open('bad', { title: 'x' }, {}, opened.main)
  expect(document.body.textContent).toContain('页面打开失败')
  expect(document.body.textContent).toContain('main:')
  broken = false
  tap('.window-failure button')
  await settle()
  expect(document.body.textContent).toContain('bad:x')
  expect(report).toHaveBeenCalled()
})

test('a dialog that throws counts as dismissed, and the app goes on; those beneath it stay', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  pages({ main: page('main') })
  await open('main')
  void opened.main!.alert('beneath')
  const unbuilt = () => {
    throw new Error('broken set-up')
  }
  const undrawn = () => () => {
    throw new Error('broken drawing')
  }
  // One fails in its set-up, the other only when drawn; each must be reported once and answer with
  // nothing.
  for (const setup of [unbuilt, undrawn]) {
    const answer = opened.main!.ask({ setup } as Component)
    await settle()
    expect(await answer).toBeUndefined()
  }
  expect(report).toHaveBeenCalledTimes(2)
  expect(document.body.textContent).toContain('beneath')
  tap('.dialog-main')
  await settle()
  expect(overlays).toEqual([])
})

test('a listener that throws is reported; the others hear, and the window still closes', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  const heard: string[] = []
  const fail = () => {
    throw new Error('broken listener')
  }
  pages({
    main: page('main', (win) => win.onShown(() => heard.push('main shown'))),
    detail: page('detail', (win) => {
      win.on('ping', fail)
      win.on('ping', () => heard.push('ping'))
      win.onHidden(fail)
      win.whenClosed(fail)
      win.whenClosed(() => heard.push('released'))
      win.every(100, () => heard.push('tick'))
    }),
  })
  await open('main')
  await open('detail', {}, {}, opened.main)
  // Drops the `main shown` noted at opening.
  heard.length = 0
  opened.main!.fire('detail', 'ping', { count: 1 })
  await settle()
  opened.detail!.close()
  vi.advanceTimersByTime(1000)
  // `closeNode` tells hidden and shown before it ends the window, hence `main shown` before
  // `released`. No tick follows, as the interval was cleared before any time passed. The three
  // reports come from `ping`, hidden and closing.
  expect(heard).toEqual(['ping', 'main shown', 'released'])
  expect(report).toHaveBeenCalledTimes(3)
})

test('shown and hidden are told when another window covers a page, its tabs included', async () => {
  const heard: string[] = []
  const noting = (name: string) =>
    page(name, (win) => {
      win.onShown(() => heard.push(`${name} shown`))
      win.onHidden(() => heard.push(`${name} hidden`))
    })
  pages({ main: noting('main'), tab: noting('tab'), detail: noting('detail') })
  await open('main')
  await open('tab', {}, { child: {} }, opened.main)
  await open('detail', {}, {}, opened.main)
  // `detail shown` comes last because its page is still loading when `main` and its tab are
  // covered; it is told on mounting.
  expect(heard).toEqual(['main shown', 'tab shown', 'main hidden', 'tab hidden', 'detail shown'])
  heard.length = 0
  opened.detail!.close()
  expect(heard).toEqual(['detail hidden', 'main shown', 'tab shown'])
})

test('what nobody has asked for waits until the outcome of the last tap has been read', async () => {
  pages({ list: page('list') })
  await open('list')
  opened.list!.toast('发布成功')
  opened.list!.remark('服务器异常')
  expect(toast.text).toBe('发布成功')
  vi.advanceTimersByTime(3000)
  expect(toast.text).toBe('服务器异常')
  // The same text is already on screen, so it isn't queued for another turn and the toast is empty
  // afterwards.
  opened.list!.remark('服务器异常')
  vi.advanceTimersByTime(3000)
  expect(toast.text).toBe('')
})
