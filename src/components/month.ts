import { computed, reactive, ref } from 'vue'
import { formateDateYYYYMtoYYYYMM, getCurYearMonth, toMonthValue } from '@/core/months'
import { chinaDate, inChina } from '@/runtime/chinaTime'
import { type PageWindow, useWindow } from '@/runtime/window'

/** The first and the last month to choose from. Any text with a year and perhaps a month: 2017, 2017-01, 2017年1月. */
export interface MonthRange {
  from?: string
  /** The present unless given. */
  to?: string
}

function dateOf(text: string | undefined) {
  const [year, month = '1'] = text?.match(/\d+/g) ?? []
  return year ? chinaDate(Number(year), Number(month)) : undefined
}

const earlier = (one: Date, other: Date) => (one < other ? one : other)

async function pick(win: PageWindow, kind: 'month' | 'year', shown: string, { from, to }: MonthRange) {
  const last = dateOf(to) ?? new Date()
  const first = earlier(dateOf(from) ?? chinaDate(1900), last)
  const wanted = earlier(dateOf(shown) ?? new Date(), last)
  const date = await win.pickDate(kind, wanted < first ? first : wanted, first, last)
  if (!date) return undefined
  const { year, month } = inChina(date)
  return kind === 'year' ? `${year}` : toMonthValue(`${year}-${month}`)
}

/** Answers with yyyy-MM; nothing when cancelled. It opens on `shown`, or on the present month. */
export const pickMonth = (win: PageWindow, shown: string, range: MonthRange = {}) =>
  pick(win, 'month', shown, range)

export interface MonthOptions {
  /**
   * What is chosen at first; empty until a reply tells it. Unless given, it is the present one, also when a new one has
   * begun while the page stood open.
   */
  first?: string
  /** The earliest to choose from; a function when a reply tells it. */
  from?: string | (() => string | undefined)
  to?: string
  /** Called when it has become another one. */
  changed?: () => unknown
}

function useChoice(kind: 'month' | 'year', present: () => string, options: MonthOptions) {
  const win = useWindow()
  const { first, from, to, changed } = options
  const value = ref(first ?? present())
  /** What was the present one when the page showed it. */
  let known = first ?? present()

  function turn(next: string) {
    if (next === value.value) return
    value.value = next
    changed?.()
  }
  /** Shows what an event tells of, and no longer follows the present. */
  function turnTo(next: string) {
    known = ''
    turn(next)
  }
  function turnToPresent() {
    if (first === undefined && value.value === known) turn((known = present()))
  }
  win.onShown(turnToPresent)
  win.onResumed(turnToPresent)

  async function choose() {
    const chosen = await pick(win, kind, value.value, {
      from: typeof from === 'function' ? from() : from,
      to,
    })
    if (chosen) turn(chosen)
  }
  const text = computed(() => (kind === 'year' ? `${value.value}年` : formateDateYYYYMtoYYYYMM(value.value)))
  return reactive({ value, text, choose, turnTo })
}

/** The month that a page shows: `value` is yyyy-MM, `text` yyyy年MM月. */
export const useMonth = (options: MonthOptions = {}) =>
  useChoice('month', () => toMonthValue(getCurYearMonth()), options)

/** The year that a page shows: `value` is yyyy, `text` yyyy年. */
export const useYear = (options: MonthOptions = {}) =>
  useChoice('year', () => getCurYearMonth().slice(0, 4), options)
