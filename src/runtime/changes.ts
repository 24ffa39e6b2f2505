/** Milliseconds in the background after which others may have changed anything. */
export const LONG_AWAY = 5 * 60_000

let count = 0
let leftAt = Infinity

/** How often the services' data may have changed: lists and details compare it when they come back into sight. */
export const changes = () => count

/** Something was sent that has changed the services' data, or may have. */
export const noteChange = () => void count++

/** To be told whenever the app goes to the background or comes back. */
export function noteAbsence(away: boolean) {
  if (!away && Date.now() - leftAt > LONG_AWAY) noteChange()
  leftAt = away ? Date.now() : Infinity
}
