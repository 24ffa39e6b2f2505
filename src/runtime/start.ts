import { createApp } from 'vue'
import { noteAbsence } from './changes'
import { startHistory } from './history'
import { reachRows } from './keyboard'
import NoStart from './view/NoStart.vue'
import PhoneScreen from './view/PhoneScreen.vue'
import { countLayers, isSending, openWindow, pressBack, setHome, tellAll } from './windows'

function askWhileSending(event: BeforeUnloadEvent) {
  if (!isSending()) return
  event.preventDefault()
  // Chromium before 119 asks only for this.
  event.returnValue = true
}

/** Reloads without asking, even during a send: its outcome must not get into the next user's records. */
export function startAnew() {
  removeEventListener('beforeunload', askWhileSending)
  location.reload()
}

/** How long the start waits for a style sheet that was lost. */
const PATIENCE = 5000

function hasRules({ sheet }: HTMLLinkElement) {
  try {
    return !!sheet?.cssRules.length
  } catch {
    // Chromium gives a lost sheet, too, but refuses its rules.
    return false
  }
}

/** Until now the start page's own ground is painted: the built styles stand there as a printer's, for which nothing waits. */
export async function applyStyles() {
  const link = document.querySelector<HTMLLinkElement>('link[media=print]')
  if (!link) return
  if (!link.sheet && document.readyState !== 'complete')
    await new Promise((go) => {
      link.onload = go
      // Also when the file is lost.
      addEventListener('load', go)
    })
  if (hasRules(link)) return void (link.media = 'all')
  const again = link.cloneNode() as HTMLLinkElement
  // Under the same address the browser might take the same bad answer.
  again.href += '?again'
  await new Promise((go) => {
    again.onload = () => go((again.media = 'all'))
    again.onerror = go
    setTimeout(go, PATIENCE)
    link.replaceWith(again)
  })
}

/** Turns the document into the phone's screen and opens the first page. */
export async function startPhone(home: string, page = home, extras: object = {}) {
  document.addEventListener('visibilitychange', () => {
    noteAbsence(document.hidden)
    tellAll(document.hidden ? 'paused' : 'resumed')
  })
  addEventListener('beforeunload', askWhileSending)
  // Older Apple phones show pressed buttons only when somebody listens for touches.
  document.addEventListener('touchstart', () => {}, { passive: true })
  document.addEventListener('keydown', reachRows)
  await startHistory(countLayers, pressBack)
  createApp(PhoneScreen).mount('#app')
  setHome(home)
  openWindow(page, extras, { still: true })
}

export const showNoStart = (reason: string) => void createApp(NoStart, { reason }).mount('#app')
