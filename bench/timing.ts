import { afterPaint } from './paint'

const now = () => performance.timeOrigin + performance.now()

/** Notes in the session storage how long after a tap the rows were shown, in this document or the next. */
const awaitRows = () =>
  afterPaint(
    () => document.querySelectorAll('.row').length >= 20,
    () => {
      sessionStorage.shownAfter = now() - Number(sessionStorage.tapped)
      sessionStorage.removeItem('tapped')
    },
  )

function noteTap(event: MouseEvent) {
  sessionStorage.removeItem('shownAfter')
  sessionStorage.tapped = performance.timeOrigin + event.timeStamp
  awaitRows()
}

addEventListener('click', noteTap, { capture: true })
if (sessionStorage.tapped) awaitRows()
