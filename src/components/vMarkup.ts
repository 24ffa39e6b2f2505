import type { ObjectDirective } from 'vue'
import { keepSigns, plainText } from '@/core/texts'

type Text = string | undefined

function draw(element: HTMLElement, text: Text) {
  // Most titles are plain text, which needs no cleaning.
  if (text && /[<&]/.test(text)) void format(element, text)
  else element.textContent = text ?? ''
}

/** Shows the plain text at once, and its formatting when the code that cleans markup has loaded. */
async function format(element: HTMLElement, text: string) {
  const words = plainText(text)
  element.textContent = words
  const { cleanTitle } = await import('@/core/markup')
  if (element.textContent === words) element.innerHTML = cleanTitle(keepSigns(text))
}

/** `v-markup="row.NewsTitle"`: a title or summary of the services, with its inline formatting. */
export const vMarkup: ObjectDirective<HTMLElement, Text> = {
  beforeMount: (element, { value }) => draw(element, value),
  updated(element, { value, oldValue }) {
    if (value !== oldValue) draw(element, value)
  },
}
