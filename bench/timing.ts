// The bench reads these figures from the session storage, where they outlast a document.
const now = () => performance.timeOrigin + performance.now()

/** `shownAfter`: milliseconds from a tap to the frame that shows the rows, in this document or the next. */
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

/** `longestFrame`: milliseconds of the longest frame above 50 since `framesFrom`. */
new PerformanceObserver((list) => {
  const frames = list.getEntries().filter((frame) => frame.startTime > Number(sessionStorage.framesFrom))
  const longest = Math.max(Number(sessionStorage.longestFrame ?? 0), ...frames.map((frame) => frame.duration))
  sessionStorage.longestFrame = longest
}).observe({ type: 'long-animation-frame' })
