// Vue passes over a button that was drawn after the tap. When the phone's clock is set back, that would be all of them.

const SECOND = 1000
const clockNow = () => Date.now() - performance.now()
let furthest = clockNow()

addEventListener(
  'click',
  (tap) => {
    furthest = Math.max(furthest, clockNow())
    // The time of the tap, as Vue notes it.
    if (furthest - clockNow() > SECOND) Object.assign(tap, { _vts: Infinity })
  },
  true,
)
