/** Takes the focus from the field being typed in, so that the soft keyboard goes. */
export function clearFocus() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
