import { computed, ref } from 'vue'
import { type PagePath, loadAhead, normalId } from '@/runtime/pages'
import type { Placement } from '@/runtime/tree'
import { type SwipeStep, useWindow } from '@/runtime/window'

declare module '@/runtime/events' {
  interface Events {
    /** A tab bar in its own window tells the host the chosen tab; the host tells the bar that the first tab is back. */
    targetTab: { targetTitle: string; targetTab: string } | undefined
  }
}

export interface HostedTab {
  page: PagePath
  /** Identifies the window; its page path unless given. */
  id?: string
  extras?: object
  /** Where it lies, if elsewhere than the other tabs. */
  place?: Placement
}

const idOf = (tab: HostedTab) => tab.id ?? tab.page

/** Milliseconds that the tabs take to slide into place after a swipe. */
const GLIDE = 200

interface HostOptions {
  /** Where the tabs lie, if not in the room that the page leaves free. */
  place?: Placement
  first?: number
  /** The window of the tab bar, when the bar isn't part of the host. */
  bar?: string
  /** The tabs follow a finger to the side, and a swipe goes to the neighbour. */
  swipes?: boolean
}

/**
 * Tabs as child windows, kept as they were left. Returns the number of the chosen one, as the `v-model` of a bar.
 * Tabs that depend on a reply belong into a component that is only drawn once the reply is there.
 */
export function useTabHost(tabs: readonly HostedTab[], options: HostOptions = {}) {
  const win = useWindow()
  const { place = {}, first = 0, bar, swipes } = options
  const shown = ref(-1)

  /** The tab that is in sight beside the chosen one, while a finger moves them or they glide to rest. */
  let beside: HostedTab | undefined
  let stopGlide: (() => void) | undefined

  const open = (tab: HostedTab, from?: 1 | -1) =>
    win.openByPath(tab.page, tab.extras, { id: idOf(tab), child: tab.place ?? place, from })

  function show(index: number) {
    const tab = tabs[index]
    if (!tab || (index === shown.value && win.isOpen(idOf(tab)))) return
    rest()
    const former = tabs[shown.value]
    open(tab, swipes && former ? (index > shown.value ? 1 : -1) : undefined)
    if (former && former !== tab) win.hide(idOf(former))
    shown.value = index
  }

  function shift(share: number, within?: number) {
    win.shift(idOf(tabs[shown.value]!), { share, within })
    if (beside) win.shift(idOf(beside), { share: share + tabs.indexOf(beside) - shown.value, within })
  }

  function rest() {
    stopGlide?.()
    for (const tab of [tabs[shown.value], beside]) if (tab) win.shift(idOf(tab))
    if (beside) win.hide(idOf(beside))
    beside = stopGlide = undefined
  }

  function follow(share: number) {
    const neighbour = tabs[shown.value + (share < 0 ? 1 : -1)]
    if (stopGlide || neighbour !== beside) {
      rest()
      beside = neighbour
      if (beside) open(beside)
    }
    // At the first and the last tab there is no neighbour: the tab follows the finger only a little.
    shift(beside ? share : share / 4)
  }

  function release(step: SwipeStep) {
    if (beside && beside === tabs[shown.value + step]) {
      beside = tabs[shown.value]
      shown.value += step
    }
    shift(0, GLIDE)
    stopGlide = win.after(GLIDE, rest)
  }

  show(first)
  win.after(1000, () => loadAhead(tabs.map(({ page }) => page)))

  if (bar)
    win.on('targetTab', (wanted) =>
      show(tabs.findIndex((tab) => normalId(idOf(tab)) === normalId(wanted?.targetTab ?? ''))),
    )
  if (swipes && tabs.length) win.onSwipe(release, follow)

  return computed({
    get: () => shown.value,
    set(index) {
      show(index)
      if (bar && index === first) win.fire(bar, 'targetTab', undefined)
    },
  })
}

/** The chosen item of a bar in its own window, for `v-model`. `tabs` are those of the host. */
export function useHostedBar(tabs: readonly (HostedTab & { label: string })[], first = 0) {
  const win = useWindow()
  const chosen = ref(first)
  win.on('targetTab', () => (chosen.value = first))
  return computed({
    get: () => chosen.value,
    set(index) {
      const tab = tabs[index]
      if (!tab) return
      chosen.value = index
      win.fireHost('targetTab', { targetTitle: tab.label, targetTab: idOf(tab) })
    },
  })
}
