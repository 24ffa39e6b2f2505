import { onScopeDispose } from 'vue'
import { type PageWindow, useWindow } from '@/runtime/window'
import { outlasts } from './restored'

interface Entries {
  entered: () => unknown
  saved: string
}

const entriesOf = new WeakMap<PageWindow, Set<Entries>>()

const isSaved = ({ entered, saved }: Entries) => JSON.stringify(entered()) === saved

/** Whether the user has entered something in the window that isn't saved yet. */
export const hasUnsaved = (win: PageWindow) => ![...(entriesOf.get(win) ?? [])].every(isSaved)

/** Makes a change that isn't the user's: what counted as saved still does. */
export function changeSaved(win: PageWindow, change: () => void) {
  const saved = [...(entriesOf.get(win) ?? [])].filter(isSaved)
  change()
  for (const entries of saved) entries.saved = JSON.stringify(entries.entered())
}

/**
 * Makes Back ask before it drops unsaved entries. Each form and field of a window may add its own. Returns a function
 * that marks the present ones as saved.
 */
export function useUnsaved(entered: () => unknown, question = '填写的内容还没有保存，确定要离开吗？') {
  const win = useWindow()
  const own: Entries = { entered, saved: JSON.stringify(entered()) }
  const all = entriesOf.get(win) ?? new Set()
  entriesOf.set(win, all.add(own))
  onScopeDispose(() => all.delete(own))
  win.onBack(async () => {
    // Whoever is told to look whether a form has arrived loses nothing by it.
    if (!hasUnsaved(win) || outlasts(win) || (await win.confirm(question))) win.leave()
  })
  return () => void (own.saved = JSON.stringify(entered()))
}

export const useUnpublished = (entered: () => unknown) => useUnsaved(entered, '内容尚未发布，确定退出吗？')
