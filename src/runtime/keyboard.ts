/** Takes the focus from the field being typed in, so that the soft keyboard goes. */
export function clearFocus() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

/** To be called before a field is emptied: a word that is still being composed isn't in its model yet, and would stay. */
export function endComposing(field: HTMLInputElement | null | undefined, model: string) {
  if (field?.value !== model) clearFocus()
}

const ROWS = '.tap:not(button, a, label, summary)'

/** Rows are plain elements, which Tab passes over. Each press marks those that have come since; Enter is a tap on them. */
export function reachRows(event: KeyboardEvent) {
  if (event.key === 'Tab')
    document.querySelectorAll<HTMLElement>(`${ROWS}:not([tabindex])`).forEach((row) => (row.tabIndex = 0))
  const row = event.target as Element
  const presses = event.key === 'Enter' || (event.key === ' ' && row.matches('[role=button]'))
  if (!presses || !row.matches(ROWS)) return
  // Or what opens and takes the focus would get the rest of this press.
  event.preventDefault()
  if (event.repeat) return
  const { x, y } = row.getBoundingClientRect()
  // With a place it counts as a tap, so that a double one opens nothing twice.
  row.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1, clientX: x, clientY: y }))
}
