/** Calls `then` once the first frame in which something `isThere` has been painted. */
export function afterPaint(isThere: () => boolean, then: () => void) {
  requestAnimationFrame(() => {
    if (!isThere()) return afterPaint(isThere, then)
    const painted = new MessageChannel()
    painted.port1.onmessage = then
    painted.port2.postMessage('')
  })
}
