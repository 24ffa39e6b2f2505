/*
 * Mounts publishing forms as pages in a phone screen, then drives them as a user would. A setup
 * function passed to `openPage` becomes a page in a fresh window, and what it returns is handed
 * back to the test. Most tests then change entries, call `submitData` and look at what the mocked
 * `send` received; the last one reads the cache store and opens the form again. All of them share
 * one mounted screen and one document.
 */
import { afterAll, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h, nextTick, reactive, toRef } from 'vue'
import settings from '../../../public/settings.json'
import { toast } from '@/runtime/overlays'
import { setPages } from '@/runtime/pages'
import { setSettings } from '@/runtime/settings'
import { cache } from '@/runtime/stores'
import PhoneScreen from '@/runtime/view/PhoneScreen.vue'
import { openWindow } from '@/runtime/windows'
import PublishForm from './PublishForm.vue'
import { useDraft } from './draft'
import { type Entered, usePublishForm } from './form'
import { useFormPictures } from './pictures'

const picture = (name: string) => ({
  FileID: name,
  FileName: name,
  FileUrl: `https://files.example/${name}`,
  FileType: 'jpg',
  RelativeUrl: `/${name}`,
})

/** Opens a page with this setup and waits until it stands. */
async function openPage<T>(setup: () => T, draw: (made: T) => unknown = () => null) {
  let made!: T
  const page = defineComponent(() => {
    made = setup()
    return () => h('div', [draw(made) as never])
  })
  setPages({ './pages/form.vue': async () => ({ default: page }) })
  openWindow('form', {}, { fresh: true })
  // The page is loaded asynchronously, so `made` is unset until its setup has run. It has to be
  // truthy, or this wait times out.
  await vi.waitUntil(() => made)
  await nextTick()
  return made
}

setSettings(settings)
createApp(PhoneScreen).mount(document.body)

// Otherwise a toast would fade out when the test's document is gone already.
afterAll(() => {
  toast.text = ''
  return nextTick()
})

test('a plain text is sent as it was typed, signs of markup included', async () => {
  const send = vi.fn(async () => ({
    ok: true as const,
    status: 200,
    body: { StateCode: 400, StateInfo: '' },
  }))
  const form = await openPage(
    () =>
      usePublishForm({
        plain: { limit: 20 },
        attachments: { limit: 0 },
        checks: ({ text }) => [[!text, '内容不能为空']],
        send,
        done: () => {},
      }),
    (form) => h(PublishForm, { form }),
  )
  const box = document.querySelector('textarea')!
  // Two blanks trim to an empty `text`, so the check holds and nothing is sent.
  box.value = '  '
  box.dispatchEvent(new Event('input'))
  await form.submitData()
  expect(send).not.toHaveBeenCalled()
  // The last blank stays in `content` and is trimmed from `text`. A plain form doesn't read its
  // text as markup, so `<b` survives in both.
  box.value = '人数<b 且 <10 '
  box.dispatchEvent(new Event('input'))
  await form.submitData()
  expect(send).toHaveBeenCalledWith(
    expect.objectContaining({ content: '人数<b 且 <10 ', text: '人数<b 且 <10' }),
  )
})

test('a formatted text is shown in a plain form without its markup, and goes back as it came unless it is changed', async () => {
  const content = '<p>第一段</p><p><b>第二段</b></p>'
  const send = vi.fn(async (_entered: Entered) => undefined)
  const form = await openPage(() => usePublishForm({ plain: {}, item: { content }, send, done: () => {} }))
  expect(form.content).toBe('第一段\n第二段')
  await form.submitData()
  // The draft still equals the text that the form began with, so the original markup goes along.
  // One added character ends that.
  expect(send.mock.lastCall![0].untouched).toBe(content)
  form.content += '。'
  await form.submitData()
  expect(send.mock.lastCall![0].untouched).toBeUndefined()
})

test('what a colleague has corrected is sent with it, but never half of what belongs together', async () => {
  const item = { start: '9:00', end: '10:00', place: '会议室', content: '<p>带笔</p>' }
  const now = { ...item, end: '9:15', place: '村史馆', content: '<p><b>带党章</b></p>' }
  const fields = reactive({ start: item.start, end: item.end, place: item.place })
  const send = vi.fn(async (_entered: Entered) => undefined)
  const form = await openPage(() =>
    usePublishForm({
      fields,
      plain: {},
      edited: {
        item,
        load: async () => ({ item: now }),
        taken: ({ content, ...fields }) => ({ fields, content }),
        together: ['start', 'end'],
      },
      send,
      done: () => {},
    }),
  )
  // The user moves the start to 9:30 while the colleague has moved the end to 9:15. Merged singly,
  // the event would end before it starts, so the pair stays the user's, 9:30 to 10:00, while the
  // untouched place and text are taken over.
  fields.start = '9:30'
  await form.submitData()
  expect(fields).toEqual({ start: '9:30', end: '10:00', place: '村史馆' })
  expect(send.mock.lastCall![0]).toMatchObject({ text: '带党章', untouched: now.content })
})

test('an edit is sent even if the item can’t be looked up', async () => {
  const send = vi.fn(async (_entered: Entered) => undefined)
  // Never settles, so only a time limit on the lookup can let the submission go on.
  const load = () => new Promise<never>(() => {})
  const form = await openPage(() =>
    usePublishForm({
      edited: { item: '<p>带笔</p>', load, taken: (content) => ({ content }) },
      send,
      done: () => {},
    }),
  )
  vi.useFakeTimers()
  // Not awaited yet: it can't finish before the faked clock has been moved on.
  const sending = form.submitData()
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  await sending
  expect(send.mock.lastCall![0].content).toBe('<p>带笔</p>')
})

test('a draft of a whole form brings its pictures back', async () => {
  const open = () =>
    openPage(() => {
      const { draft } = useDraft('user_cache_test', { title: '', pictures: [picture('a'), picture('b')] })
      return { draft, pictures: useFormPictures({ limit: 9 }, toRef(draft.value, 'pictures')) }
    })
  const first = await open()
  first.draft.value.title = '心愿'
  first.pictures.remove(0)
  // The deep watcher that stores the draft runs after the changes, not during them.
  await nextTick()
  expect(cache.get('user_cache_test')).toEqual({ title: '心愿', pictures: [picture('b')] })
  // The defaults hold two pictures again, so a single one can only come from the store.
  expect((await open()).pictures.list).toEqual([picture('b')])
})
