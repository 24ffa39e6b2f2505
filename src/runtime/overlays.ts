import { type Component, markRaw, reactive, shallowReactive } from 'vue'
import { alignHistory } from './history'
import { type WindowNode, isOpen } from './tree'

/** A dialog, picker or viewer above all windows. It answers once and vanishes with the window that asked. */
export interface Overlay {
  key: number
  owner: WindowNode
  view: Component
  props: Record<string, unknown>
  answer: (value: unknown) => void
}

export const overlays: Overlay[] = shallowReactive([])
export const toast = reactive({ text: '', key: 0 })
/** The windows that wait, with the text of their indicator; only the last one's is shown. */
export const waitings = shallowReactive(new Map<WindowNode, { text: string; key: number }>())

/** Overlays and waitings are counted together: the higher key came later. */
let lastKey = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined
let nextToast = ''

/** Shows `view` until it emits `answer`; a back press answers with nothing. */
export function ask<T>(
  owner: WindowNode,
  view: Component,
  props: Record<string, unknown>,
): Promise<T | undefined> {
  return new Promise((resolve) => {
    if (!isOpen(owner)) return
    const overlay: Overlay = {
      key: ++lastKey,
      owner,
      view: markRaw(view),
      props,
      answer(value) {
        if (!removeOverlay(overlay)) return
        resolve(value as T | undefined)
      },
    }
    overlays.push(overlay)
    alignHistory()
  })
}

function removeOverlay(overlay: Overlay) {
  const place = overlays.indexOf(overlay)
  if (place < 0) return false
  overlays.splice(place, 1)
  alignHistory()
  return true
}

export function dismissTop() {
  const top = overlays.at(-1)
  top?.answer(undefined)
  return !!top
}

export function showWaiting(owner: WindowNode, text: string) {
  waitings.set(owner, { text, key: waitings.get(owner)?.key ?? ++lastKey })
}

/** Removes the dialogs and the waiting indicator of a closing window. Nobody gets an answer from them any more. */
export function dropOverlays(owner: WindowNode) {
  overlays.filter((overlay) => overlay.owner === owner).forEach(removeOverlay)
  waitings.delete(owner)
}

export function showToast(text: string) {
  clearTimeout(toastTimer)
  Object.assign(toast, { text, key: toast.key + 1 })
  toastTimer = setTimeout(endToast, Math.min(5000, 2000 + text.length * 40))
}

function endToast() {
  toast.text = ''
  if (nextToast) showToast(nextToast)
  nextToast = ''
}

/** The same once the present text has been read. */
export function showToastNext(text: string) {
  if (!toast.text) showToast(text)
  else if (text !== toast.text) nextToast = text
}
