/*
 * Collects a text and up to nine pictures and posts them together. Paths are the state that
 * counts: display addresses are looked up from them, and the files are read from them at sending
 * time. The outcome decides what happens to the entries, with a separate branch for a request that
 * failed but may still have arrived. After a confirmed success the user sees an alert, and then
 * the window closes.
 */
import { computed, reactive, ref, watch } from 'vue'
import { useOnce } from '@/components/action'
import { choosePictures } from '@/components/publish/pictures'
import { beginSending, settleEntries, useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { MAY_HAVE_ARRIVED, failureText } from '@/core/messages'
import { settings } from '@/core/settings'
import { at } from '@/runtime/address'
import { BLANK_PICTURE } from '@/runtime/blankPicture'
import { fileAddress, nameOf, readFile } from '@/runtime/files'
import { clearFocus } from '@/runtime/keyboard'
import { type RequestOptions, mayHaveArrived } from '@/runtime/request'
import { useWindow } from '@/runtime/window'

const LIMIT = 9

/** A post about a problem of the app: its text and its pictures go in one request. */
export function useProblemPost() {
  const win = useWindow()
  const content = ref('')
  const paths = ref<string[]>([])
  useUnsaved(() => [content.value, paths.value])
  useRestored('problem_post', { content, paths })

  /** Where the form shows each picture. */
  const addresses = reactive(new Map<string, string>())
  // This watch notices a new array, not a change within one, so add and remove replace
  // paths.value. A path that already has an address isn't looked up again.
  watch(paths, async (all) => {
    for (const path of all)
      if (!addresses.has(path)) addresses.set(path, await win.whileOpen(fileAddress(path, win)))
  })
  const list = computed(() => paths.value.map((path) => ({ FileUrl: addresses.get(path) ?? BLANK_PICTURE })))

  async function add() {
    const choice = await choosePictures(win, { limit: LIMIT - paths.value.length })
    // The set drops a picture that was chosen twice and keeps the order of first choice.
    paths.value = [...new Set([...paths.value, ...(choice?.paths ?? [])])]
  }

  // Names pictures by their position, so two readable ones travel as images0 and images1 beside
  // the text.
  async function parts() {
    const all: NonNullable<RequestOptions['parts']> = { content: content.value }
    for (const [index, path] of paths.value.entries()) {
      const read = await readFile(path)
      if (read.ok) all[`images${index}`] = [nameOf(path), read.file]
    }
    return all
  }

  const { busy, run: send } = useOnce(async () => {
    clearFocus()
    if (!content.value.trim()) return win.toast('请输入发表的内容')
    const address = at<{ ret: number; desc: string }>(settings().outside.POST_URL, '')
    const sent = await parts()
    // Comes after the files are read and right before the request, so reading them doesn't count
    // as sending.
    const notSent = beginSending(win)
    const answer = await win.request(address, { parts: sent, timeout: 0 })
    // Must return before notSent is called, since the post may be with the service already and its
    // entries are settled as uncertain.
    if (!answer.ok && mayHaveArrived(answer)) {
      settleEntries(win, false)
      return win.toast(MAY_HAVE_ARRIVED)
    }
    notSent()
    // An answer that came through isn't enough: the post counts as accepted only with ret 0 and
    // desc "Success".
    if (!answer.ok || answer.body.ret !== 0 || answer.body.desc !== 'Success') return win.toast(failureText())
    settleEntries(win, true)
    await win.alert('感谢反馈，点击确定关闭', '问题反馈')
    win.close()
  })

  const remove = (index: number) => void (paths.value = paths.value.toSpliced(index, 1))
  return { content, pictures: reactive({ list, limit: LIMIT, add, remove }), busy, send }
}
