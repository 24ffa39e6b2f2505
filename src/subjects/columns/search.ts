/*
 * Finds columns by a part of their name and opens one by its full name. Typed text is stripped of
 * punctuation when the search runs, spoken text as soon as it is heard. Opening looks the name up
 * in the catalogue again, so a name from the history is checked against the present rights.
 */
import { ref, shallowRef } from 'vue'
import { useSpeech } from '@/components/speech'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { openMeetings } from '@/subjects/meetings/windows'
import { openPointsHome } from '@/subjects/points/windows'
import { noteAccess, readAccessLog } from './accessLog'
import { type Column, columns, routerList } from './catalogue'
import { mayFind, mayVisit, turnAway } from './rights'

const PUNCTUATION = /[`~!@#$^&*()=|{}':;,[\].<>/?。！￥…（）—【】‘；：”“，、？]/g

export const trimContent = (text: string) => text.replace(PUNCTUATION, '')

/** Searches the columns by name. */
export function useColumnSearch() {
  const win = useWindow()
  const text = ref('')
  const dataList = shallowRef<Column[]>([])
  /** After the first use of speech input, the page suggests what to say. */
  const spoken = ref(false)

  function doSearch() {
    clearFocus()
    const wanted = trimContent(text.value).trim()
    if (!wanted) return
    dataList.value = routerList.filter((column) => column.ColumnName.includes(wanted) && mayFind(column))
    if (!dataList.value.length) win.toast('未检索到有关栏目')
  }

  const speech = useSpeech(
    (heard) => (text.value = trimContent(heard)),
    () => (spoken.value = true),
  )

  function openColumn(name: string) {
    clearFocus()
    const column = routerList.find(({ ColumnName }) => ColumnName === name)
    const open = !!column && mayVisit(column)
    // Noted before the right is checked, so a refused column enters the history too, with
    // `canVisit` null.
    noteAccess({ ColumnName: name, ColumnUrl: column?.ColumnUrl ?? '', canVisit: open ? 'true' : null })
    text.value = name
    if (!open) return turnAway(win)
    // This column and the next have no address of their own, so they must be caught before
    // `openByPath`.
    if (column === columns.points) return openPointsHome(win)
    if (column === columns.meetings) return openMeetings(win)
    return win.openByPath(column.ColumnUrl)
  }

  // The history is read once here; columns opened later don't appear in it until the next call.
  return { text, history: readAccessLog(), dataList, spoken, doSearch, openColumn, ...speech }
}
