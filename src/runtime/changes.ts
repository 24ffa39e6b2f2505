/** Milliseconds in the background after which others may have changed anything. */
const LONG_AWAY = 5 * 60_000

let count = 0
let leftAt = Infinity
let cameLate = false

/** How often the services' data may have changed: lists and details compare it when they come back into sight. */
export const changes = () => count

/** Something was sent that has changed the services' data, or may have. */
export const noteChange = () => void count++

/** To be told whenever the app goes to the background or comes back. */
export function noteAbsence(away: boolean) {
  cameLate = !away && Date.now() - leftAt > LONG_AWAY
  if (cameLate) noteChange()
  leftAt = away ? Date.now() : Infinity
}

/** Whether the app has come back after such a time, the last time that it did. */
export const wasLongAway = () => cameLate
