import type { ObjectDirective } from 'vue'
import { cleanTitle } from '@/core/markup'

type Text = string | null | undefined

function draw(element: HTMLElement, text: Text) {
  // Most titles are plain, and a list has many.
  if (text && /[<&]/.test(text)) element.innerHTML = cleanTitle(text)
  else element.textContent = text ?? ''
}

/** `v-markup="row.NewsTitle"`: a title or summary of the services, with its inline formatting. */
export const vMarkup: ObjectDirective<HTMLElement, Text> = {
  beforeMount: (element, { value }) => draw(element, value),
  updated(element, { value, oldValue }) {
    if (value !== oldValue) draw(element, value)
  },
}
