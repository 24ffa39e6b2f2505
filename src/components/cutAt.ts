import { cutTo } from '@/core/texts'

/** For a field's `@input.capture`, where `maxlength` would drop the rest of a text without a word. */
export const cutAt = (limit: number, tell: () => void) => (event: Event) => {
  const field = event.target as HTMLInputElement
  if ((event as InputEvent).isComposing || field.value.length <= limit) return
  field.value = cutTo(field.value, limit)
  tell()
}
