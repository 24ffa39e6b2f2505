import { computed } from 'vue'
import { type Found, useDetail } from '@/components/detail'
import { type FailedPage } from '@/components/failure'
import { pickMonth } from '@/components/month'
import { hasUnsaved, useUnpublished } from '@/components/unsaved'
import { inChina } from '@/runtime/chinaTime'
import { type OwnEvent, copied } from '@/runtime/events'
import { clearFocus } from '@/runtime/keyboard'
import { type PageWindow, useWindow } from '@/runtime/window'
import { follow } from '@/subjects/meetings/follow'

// What the forms of plan, notice and summary share.

export const publishedText = (editing: boolean) => (editing ? '修改成功' : '发布成功')

/** A month of this year or the next, as yyyy-MM. */
export function pickPlanMonth(win: PageWindow, shown: string) {
  clearFocus()
  const { year } = inChina()
  return pickMonth(win, shown, { from: `${year}-01`, to: `${year + 1}-12` })
}

interface FormParts<Item> {
  /** Back asks before it drops this. */
  entered: () => unknown
  /** Fetches all that an edit sends back. Something new needs nothing. */
  load?: () => Promise<Found<Item> | FailedPage>
  form: object
  /** What the form takes from the item. */
  taken: (item: Item) => object
  /** "发布" was tapped in the header. */
  event: OwnEvent<void>
  publish: () => unknown
}

/** A form that stands, and can be sent, once what it begins with is there. A later load never replaces entries. */
export function useFilledForm<Item extends object>(parts: FormParts<Item>) {
  const { entered, load, form, taken, event, publish } = parts
  const win = useWindow()
  let before = form

  /** What the user hasn't changed becomes as it is now. */
  function fill(item: Item) {
    const now = taken(item)
    follow(form, before, now)
    before = copied(now)
  }

  const asSaved = useUnpublished(entered)
  const loaded =
    load &&
    useDetail(async () => {
      const found = await load()
      if ('item' in found && found.item && !hasUnsaved(win)) {
        fill(found.item)
        asSaved()
      }
      return found
    })
  /** To be awaited before an edit is sent: what colleagues have changed since stays. */
  async function catchUp() {
    const found = await load?.()
    if (!found || !('item' in found) || !found.item) return undefined
    fill(found.item)
    return found.item
  }
  const stands = computed(() => !loaded || !!loaded.item.value)

  win.on(event, async () => {
    if (stands.value) return publish()
    await loaded?.refresh()
    if (!stands.value) win.toast(loaded!.state.value)
  })
  return {
    stands,
    catchUp,
    state: computed(() => loaded?.state.value ?? ''),
    item: computed(() => loaded?.item.value),
  }
}
