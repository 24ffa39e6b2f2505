/*
 * Plays a whole sending of a form against the real windows, cache and dialogs, with only the
 * server's answer held back by hand. The form sits inside a host page whose header button fires an
 * event, and the form answers that event by submitting. While the answer is pending, the test
 * tries to send again and to go back, then lets the answer come and checks what was sent and what
 * is left behind.
 */
import { expect, test, vi } from 'vitest'
import { type Component, createApp, defineComponent, h } from 'vue'
import { ownEvent } from '@/runtime/events'
import { setPages } from '@/runtime/pages'
import type { Answer } from '@/runtime/request'
import { cache } from '@/runtime/stores'
import { topWindow } from '@/runtime/tree'
import PhoneScreen from '@/runtime/view/PhoneScreen.vue'
import { useWindow } from '@/runtime/window'
import { openWindow, pressBack } from '@/runtime/windows'
import HostWindow from './HostWindow.vue'
import { useForm } from './form'
import { usePagedList } from './pagedList'

const post = ownEvent('post')
const KEY = 'user_cache_leave'

async function tap(name: string) {
  const named = (one: Element) => (one.getAttribute('aria-label') ?? one.textContent.trim()) === name
  // Polls, since a page or dialog may be drawn later than the call; the name must match exactly,
  // and the first such button counts.
  const button = await vi.waitUntil(() => [...document.querySelectorAll('button')].find(named))
  button.click()
}

test("a form below a header: the header's button sends it once, back waits, and the list behind it reloads", async () => {
  let answer!: (answer: Answer<{ StateCode: number }>) => void
  const send = vi.fn((_: object) => new Promise<Parameters<typeof answer>[0]>((given) => (answer = given)))
  let loads = 0
  let entries!: { guid?: string; reason: string }

  const lists = defineComponent(() => {
    usePagedList(async () => (loads++, { rows: [] }))
    return () => null
  })
  const form = defineComponent(
    (props: { guid?: string }) => {
      const win = useWindow()
      const made = useForm({
        fields: { guid: props.guid, reason: '' },
        draftKey: KEY,
        confirm: ['确定要请假吗？'],
        send,
        done() {
          win.leave()
        },
      })
      entries = made.entries
      win.on(post, made.submit)
      return () => null
    },
    { props: { guid: String } },
  )
  const host = defineComponent(
    () => () => h(HostWindow as Component, { page: 'form', button: '提交', event: post }),
  )
  const files = Object.entries({ lists, form, host }).map(([name, page]) => [
    `./pages/${name}.vue`,
    async () => ({ default: page }),
  ])
  setPages(Object.fromEntries(files))
  // The draft has no `guid`, so that comes from the form's fields; the blanks must be gone in what
  // is sent.
  cache.set(KEY, { reason: ' 出差 ' })
  createApp(PhoneScreen).mount(document.body)
  openWindow('lists', {}, {})
  openWindow('host', { guid: 'g' }, {})
  // The header's button may be there before the form listens to its event.
  await vi.waitUntil(() => entries)

  await tap('提交')
  await tap('确定')
  await vi.waitUntil(() => answer)
  // Tapped while `busy`: `send` must still have run only once.
  await tap('提交')
  await tap('返回')
  pressBack()
  expect(topWindow()?.page).toBe('host')

  answer({ ok: true, status: 200, body: { StateCode: 200 } })
  await vi.waitUntil(() => topWindow()?.page === 'lists')
  expect(send).toHaveBeenCalledExactlyOnceWith({ guid: 'g', reason: '出差' })
  expect(loads).toBe(2)
  expect(cache.get(KEY)).toBeFalsy()
})
