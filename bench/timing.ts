const now = () => performance.timeOrigin + performance.now()

/** Notes in the session storage how long after a tap the rows were shown, in this document or the next. */
function awaitRows() {
  if (document.querySelectorAll('.row').length < 20) return requestAnimationFrame(awaitRows)
  const painted = new MessageChannel()
  painted.port1.onmessage = () => {
    sessionStorage.shownAfter = now() - Number(sessionStorage.tapped)
    sessionStorage.removeItem('tapped')
  }
  painted.port2.postMessage('')
}

function noteTap(event: MouseEvent) {
  sessionStorage.removeItem('shownAfter')
  sessionStorage.tapped = performance.timeOrigin + event.timeStamp
  awaitRows()
}

addEventListener('click', noteTap, { capture: true })
if (sessionStorage.tapped) awaitRows()
