import { useDraft } from '@/components/publish/draft'
import { useUnsaved } from '@/components/unsaved'
import { useWindow } from '@/runtime/window'
import { postDraft } from './events'

/** Keeps a whole new form, from when it is filled until it is published. `saved` hears when it is left with its draft. */
export function useWholeDraft<Form extends object>(key: string, isNew: boolean, saved?: () => void) {
  const win = useWindow()
  // A change begins with what the service has and keeps no draft, so back asks before it drops it.
  const { draft, keep, forget } = useDraft<Form | undefined>(isNew ? key : undefined, undefined)
  let filled = false
  const takeAsSaved = isNew ? undefined : useUnsaved(() => filled && draft.value)

  function saveDraft() {
    const kept = filled && keep()
    if (kept) saved?.()
    return kept
  }
  win.on(postDraft, saveDraft)

  return {
    /** What was kept earlier, perhaps by an older version of the form. */
    stored: draft.value as Partial<Form> | undefined,
    /** Not sooner: an empty draft would stand in for the meeting from then on. */
    keepFromNow(form: Form) {
      filled = true
      draft.value = form
      takeAsSaved?.()
    },
    /** "存为草稿" */
    saveAndLeave() {
      if (!saveDraft()) return win.toast('保存草稿失败')
      win.toast('保存草稿成功')
      win.leave()
    },
    forget,
  }
}
