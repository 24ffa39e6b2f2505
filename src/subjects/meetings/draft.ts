import { useDraft } from '@/components/publish/draft'
import { useUnsaved } from '@/components/unsaved'
import { useWindow } from '@/runtime/window'
import { postDraft } from './events'

/** Keeps a new form as a draft until it is published. `saved` is called whenever the draft has been saved. */
export function useWholeDraft<Form extends object>(key: string, isNew: boolean, saved?: () => void) {
  const win = useWindow()
  // Changes to a published record aren't kept as a draft: going back asks before they are lost.
  const { draft, begin, keep, forget } = useDraft<Form | undefined>(isNew ? key : undefined, undefined)
  let filled = false
  const takeAsSaved = isNew ? undefined : useUnsaved(() => filled && draft.value)

  function saveDraft() {
    const kept = filled && keep()
    if (kept) saved?.()
    return kept
  }
  win.on(postDraft, saveDraft)

  return {
    /** The draft as it was stored; fields may be missing. */
    stored: draft.value as Partial<Form> | undefined,
    /** Called once the form is filled. An empty draft saved before that would later hide the meeting's own data. */
    keepFromNow(form: Form) {
      filled = true
      begin(form)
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
