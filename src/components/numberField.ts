import { type Ref, watch } from 'vue'
import { useWindow } from '@/runtime/window'
import { changeSaved } from './unsaved'

/**
 * Tidies a field's number as it comes in, typed, pasted or from a draft. Returns the input's `@input.capture`.
 *
 * It stands in for `maxlength`, which would count a copied number's blanks and cut its end off: a full field takes no
 * further digit, but another whole number replaces the one in it.
 */
export function useNumberField(model: Ref<string>, tidied: (text: string) => string, length: number) {
  const win = useWindow()
  function tidy(text: string) {
    const number = tidied(text)
    if (number !== text) changeSaved(win, () => (model.value = number))
  }
  watch(model, tidy, { immediate: true })

  return (event: Event) => {
    // What is still being composed must stay as it is. Its end is an event of its own.
    if ((event as InputEvent).isComposing) return
    const field = event.target as HTMLInputElement
    const { value } = field
    const before = model.value
    const behindCaret = value.length - (field.selectionEnd ?? value.length)
    const [start, end] = [before.length - behindCaret, value.length - behindCaret]
    const added = tidied(value.slice(start, end))
    const all = tidied(value)
    // What stands in the place of a selection stays, for the form's checks to judge.
    const isAddition = value.slice(0, start) + value.slice(end) === before
    const isOverfull = isAddition && before.length === length && all.length > length
    const number = added.length === length ? added : isOverfull ? before : all
    if (number === value) return
    const caret = number === added ? length : number.length - behindCaret
    field.value = number
    field.setSelectionRange(caret, caret)
  }
}
