import { computed } from 'vue'
import { type Edited, catchingUp } from '@/components/catchUp'
import { useDetail } from '@/components/detail'
import { pickMonth } from '@/components/month'
import { hasUnsaved, useUnpublished } from '@/components/unsaved'
import { inChina } from '@/runtime/chinaTime'
import type { OwnEvent } from '@/runtime/events'
import { clearFocus } from '@/runtime/keyboard'
import { type PageWindow, useWindow } from '@/runtime/window'

// What the forms of plan, notice and summary share.

export const publishedText = (editing: boolean) => (editing ? '修改成功' : '发布成功')

/** A month of this year or the next, as yyyy-MM. */
export function pickPlanMonth(win: PageWindow, shown: string) {
  clearFocus()
  const { year } = inChina()
  return pickMonth(win, shown, { from: `${year}-01`, to: `${year + 1}-12` })
}

interface FormParts<Item> extends Omit<Edited<Item, object>, 'load'> {
  /** Back asks before it drops this. */
  entered: () => unknown
  /** Fetches all that an edit sends back. Something new needs nothing. */
  load?: Edited<Item, object>['load']
  /** All fields that `taken` returns, as one reactive object. */
  form: object
  /** "发布" was tapped in the header. */
  event: OwnEvent<void>
  publish: () => unknown
}

/** A form that stands, and can be sent, once what it begins with is there. A later load never replaces entries. */
export function useFilledForm<Item extends object>(parts: FormParts<Item>) {
  const { entered, load, form, event, publish } = parts
  const win = useWindow()
  const edited = load && catchingUp(form, { ...parts, load })
  const asSaved = useUnpublished(() => [entered(), edited?.begun])
  const loaded =
    load &&
    useDetail(async () => {
      const found = await load()
      if ('item' in found && found.item && !hasUnsaved(win)) {
        edited!.follow(found.item)
        asSaved()
      }
      return found
    })
  const stands = computed(() => !loaded || !!loaded.item.value)

  win.on(event, async () => {
    if (stands.value) return publish()
    await loaded?.refresh()
    if (!stands.value) win.toast(loaded!.state.value)
  })
  return {
    stands,
    /** To be awaited before an edit is sent: what colleagues have changed since stays. */
    catchUp: async () => edited?.catchUp(),
    changes: () => edited?.changes() ?? {},
    state: computed(() => loaded?.state.value ?? ''),
    item: computed(() => loaded?.item.value),
  }
}
