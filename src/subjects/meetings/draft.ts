import { reactive, ref, toRefs } from 'vue'
import { type Edited, catchingUp } from '@/components/catchUp'
import { useDetail } from '@/components/detail'
import { useDraft } from '@/components/publish/draft'
import { useUnsaved } from '@/components/unsaved'
import { copied } from '@/runtime/events'
import { useWindow } from '@/runtime/window'
import { postDraft } from './events'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** A stored draft lacks the fields that an update has added. */
function complete(stored: Fields, whole: Fields) {
  for (const [name, value] of Object.entries(whole)) {
    if (stored[name] === undefined) stored[name] = copied(value)
    if (isRecord(value)) complete(stored[name] as Fields, value)
  }
}

interface DraftRules<Form, Item> extends Edited<Item, object> {
  key: string
  isNew: boolean
  empty: Form
  /** The part of the form that holds the meeting's own fields. `taken` returns all fields as one. */
  record: keyof Form & string
  /** Called whenever the draft has been saved. */
  saved?: () => void
}

/**
 * A form that follows the service: whatever the user hasn't changed is as it is now, also in a draft. A new form is
 * kept as a draft from the first entry until it is published.
 */
export function useWholeDraft<Form extends object, Item extends object>(rules: DraftRules<Form, Item>) {
  const { key, isNew, empty, record, saved } = rules
  const win = useWindow()
  const fresh: Form & { Begun: Form } = { ...empty, Begun: copied(empty) }
  // Changes to a published record aren't kept as a draft: going back asks before they are lost.
  const { draft, begin, keep, forget } = useDraft(isNew ? key : undefined, fresh)
  const form = draft.value
  complete(form as Fields, fresh)

  function fieldsOf(part: object) {
    const { [record]: own, Begun: _, ...others } = toRefs(part as Fields)
    return reactive({ ...toRefs(own!.value as Fields), ...others })
  }
  const { isChanged, follow, catchUp } = catchingUp(fieldsOf(form), rules, fieldsOf(form.Begun))
  if (!isNew) useUnsaved(isChanged)
  /** The form stands once there is something to change. */
  const filled = ref(isChanged())

  const { state } = useDetail(async () => {
    const found = await rules.load()
    if ('item' in found && found.item) {
      follow(found.item)
      begin(form)
      filled.value = true
    }
    return found
  })

  function saveDraft() {
    const kept = keep()
    if (kept) saved?.()
    return kept
  }
  win.on(postDraft, () => isChanged() && saveDraft())

  return {
    form: form as Form,
    filled,
    state,
    catchUp,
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
