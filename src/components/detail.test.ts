/*
 * Mounts a small page around `useDetail` and settles its loads by hand, to check which answer ends
 * up on show. The tests cover answers that overtake each other, failed reloads, and edits made
 * while a reload is under way.
 */
import { expect, test, vi } from 'vitest'
import { computed, createApp, watch } from 'vue'
import { LOADING, NO_DATAS } from '@/core/messages'
import { type PageWindow, windowKey } from '@/runtime/window'
import { type Found, useDetail } from './detail'
import type { FailedPage } from './failure'
import { useUnsaved } from './unsaved'

type Article = { title: string }

/** A page with an article that is changed in place. Its loads wait for `answers`. */
function openPage() {
  // Holds one resolver per load, in the order asked: `answers[0]` belongs to the load that starts
  // with the page.
  const answers: ((found: Found<Article> | FailedPage) => void)[] = []
  let detail!: ReturnType<typeof useDetail<Article>>
  const setup = () => {
    detail = useDetail(() => ask())
    // As in many pages, `load` uses a constant that is declared after the call.
    const ask = () => new Promise<Found<Article> | FailedPage>((answer) => answers.push(answer))
    // With `sync` the callback runs at the change itself, not in a later flush.
    watch(
      detail.item,
      useUnsaved(() => detail.item.value?.title),
      { flush: 'sync' },
    )
    return () => null
  }
  // These stubs ignore the callbacks they are given, so no window event starts a load behind the
  // test's back.
  const win: Partial<PageWindow> = {
    on: vi.fn(),
    remark: vi.fn(),
    whenClosed: vi.fn(),
    onShown: vi.fn(),
    onResumed: vi.fn(),
    onBack: vi.fn(),
  }
  createApp({ setup })
    .provide(windowKey, win as PageWindow)
    .mount(document.createElement('div'))
  return { answers, detail, win }
}

test('a page shows the last thing it asked for, and keeps it, as it was edited, when a reload fails', async () => {
  const { answers, detail, win } = openPage()
  const shown = () => [detail.item.value?.title, detail.state.value]

  // Asked while the first load is still open; that one answers last and must not replace the newer
  // article.
  const second = detail.restart()
  answers[1]!({ item: { title: 'second' } })
  await second
  answers[0]!({ item: { title: 'first' } })
  await Promise.resolve()
  expect(shown()).toEqual(['second', ''])

  // A computed value is cached, so it shows the edit only if changing the title in place notifies
  // its dependents.
  const title = computed(() => detail.item.value?.title)
  expect(title.value).toBe('second')
  detail.item.value!.title = 'edited'
  expect(title.value).toBe('edited')

  // A refresh leaves the article on show while it loads, whereas the restart below clears it at
  // once.
  const failing = detail.refresh()
  answers[2]!({ ok: false, toast: 'failed' })
  await failing
  expect(shown()[0]).toBe('edited')
  expect(win.remark).toHaveBeenCalledWith('failed')

  const third = detail.restart()
  expect(shown()).toEqual([undefined, LOADING])
  answers[3]!({})
  await third
  expect(shown()).toEqual([undefined, NO_DATAS])
})

test('what the user has begun to change is not replaced when the network is back', async () => {
  const { answers, detail } = openPage()
  answers[0]!({ item: { title: 'first' } })
  await vi.waitFor(() => expect(detail.item.value).toBeDefined())
  const failing = detail.refresh()
  answers[1]!({ ok: false })
  await failing

  // Faked before the event, so that the delay it starts can be run through without waiting.
  vi.useFakeTimers()
  dispatchEvent(new Event('online'))
  // Requests may not get through yet.
  expect(answers).toHaveLength(2)
  // Ends the delay, which starts the third load: `answers[2]` exists only from here on.
  vi.runAllTimers()
  vi.useRealTimers()
  // The edit falls between the request and its answer, so the check must happen when the answer
  // arrives.
  detail.item.value!.title = 'edited'
  answers[2]!({ item: { title: 'second' } })
  // A real timer fires after all pending promise callbacks, so a wrong replacement would have
  // happened by then.
  await new Promise((resolve) => setTimeout(resolve))
  expect(detail.item.value!.title).toBe('edited')
})
