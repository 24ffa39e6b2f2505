import { cutTo } from '@/core/texts'

/** Cuts a field's text at a limit and says so, where `maxlength` would silently drop the rest. For `@input.capture`. */
export const cutAt = (limit: number, tell: () => void) => (event: Event) => {
  const field = event.target as HTMLInputElement
  if ((event as InputEvent).isComposing || field.value.length <= limit) return
  field.value = cutTo(field.value, limit)
  tell()
}
