/** Takes the focus from the field being typed in, so that the soft keyboard goes. */
export function clearFocus() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

/** To be called before a field is emptied: a word that is still being composed isn't in its model yet, and would stay. */
export function endComposing(field: HTMLInputElement | null | undefined, model: string) {
  if (field?.value !== model) clearFocus()
}
