import { ref } from 'vue'
import { useDraft } from '@/components/publish/draft'
import { useUnsaved } from '@/components/unsaved'
import { copied } from '@/runtime/events'
import { useWindow } from '@/runtime/window'
import { postDraft } from './events'
import { follow } from './follow'

/**
 * A form that follows the service: whatever the user hasn't changed is as it is now, also in a draft. A new form is
 * kept as a draft from the first entry until it is published. `saved` is called whenever the draft has been saved.
 */
export function useWholeDraft<Form extends object>(
  key: string,
  isNew: boolean,
  empty: Form,
  saved?: () => void,
) {
  const win = useWindow()
  const fresh: Form & { Begun?: Form } = { ...empty, Begun: copied(empty) }
  // Changes to a published record aren't kept as a draft: going back asks before they are lost.
  const { draft, begin, keep, forget } = useDraft(isNew ? key : undefined, fresh)
  const form = draft.value
  // A stored draft lacks the fields that an update has added.
  follow(form, undefined, empty)

  function isChanged() {
    const { Begun, ...own } = form
    return JSON.stringify(own) !== JSON.stringify(Begun)
  }
  if (!isNew) useUnsaved(isChanged)
  /** The form stands once there is something to change. */
  const filled = ref(isChanged())

  /** Takes over what the service holds now. */
  function fill(now: Partial<Form>) {
    follow(form, form.Begun, now)
    form.Begun = { ...empty, ...form.Begun, ...copied(now) }
    begin(form)
    filled.value = true
  }

  function saveDraft() {
    const kept = keep()
    if (kept) saved?.()
    return kept
  }
  win.on(postDraft, () => isChanged() && saveDraft())

  return {
    form: form as Form,
    filled,
    fill,
    isChanged,
    /** "存为草稿" */
    saveAndLeave() {
      if (!saveDraft()) return win.toast('保存草稿失败')
      win.toast('保存草稿成功')
      win.leave()
    },
    forget,
  }
}
