/*
 * Follows pictures from their first showing to their local copy, with files, downloads and the
 * picture check replaced by fakes. The fakes share one record of stored files and requested
 * addresses. Downloads run on faked timers, so a test asks for a picture, lets the queue settle
 * and then asks again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { cache } from '@/runtime/stores'
import { imageCache } from './imageCache'

/**
 * Hoisted because the mock factories below run before the rest of the module and need it.
 */
const phone = vi.hoisted(() => ({ files: new Set<string>(), downloads: [] as string[], running: 0, most: 0 }))

vi.mock('@/runtime/files', () => ({
  fileAddress: async (path: string) => (phone.files.has(path) ? `blob:${path}` : ''),
  removeFile: async (path: string) => phone.files.delete(path),
}))
vi.mock('@/runtime/pictures', () => ({ canShow: async (address: string) => !address.endsWith('.html') }))
vi.mock('@/runtime/download', () => ({
  download: async (address: string, path: string) => {
    phone.downloads.push(address)
    phone.most = Math.max(phone.most, ++phone.running)
    // Keeps the download pending for one timer, so that a second one started meanwhile would raise
    // `most` above 1.
    await new Promise((next) => setTimeout(next))
    phone.running--
    if (address.includes('lost')) return { ok: false }
    phone.files.add(path)
    return { ok: true }
  },
}))

/**
 * Each call starts with an empty map of addresses, as a new window does, while the stored paths
 * and files remain.
 */
const open = () => imageCache({ whenClosed: () => {} }).getSDImgUrl
const settled = () => vi.runAllTimersAsync()

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  phone.files.clear()
  Object.assign(phone, { downloads: [], most: 0 })
})

afterEach(() => {
  vi.useRealTimers()
})

test('a picture is shown from its service first and from its copy afterwards', async () => {
  const a = 'https://a.cn/a.jpg'
  const b = 'https://a.cn/b.png'
  const first = open()
  // The repeated address is answered from the map and isn't queued again.
  expect([first(a), first(b), first(a), first('')]).toEqual([a, b, a, ''])
  await settled()
  expect(phone).toMatchObject({ downloads: [a, b], most: 1 })
  expect(first(a)).toMatch(/^blob:.*\.jpg$/)

  const later = open()
  later(b)
  await settled()
  // The path was stored by the first window, so this one loads the copy without a download.
  expect(later(b)).toMatch(/^blob:.*\.png$/)
  expect(phone.downloads).toHaveLength(2)
})

test('a cleared cache finds its files again without a download', async () => {
  open()('https://a.cn/a.jpg')
  await settled()
  // Forgets the stored paths but leaves the files, so the fetch finds the copy under its digest
  // and stores the path again.
  cache.removeByPrefix(['ajax_cache_'])
  expect(open()('https://a.cn/a.jpg')).toBe('https://a.cn/a.jpg')
  await settled()
  expect(phone.downloads).toHaveLength(1)
  // A stored path gives the blank picture at first, until the copy's address has been looked up.
  expect(open()('https://a.cn/a.jpg')).toMatch(/^data:/)
})

test.each(['https://a.cn/lost.jpg', 'https://a.cn/error.html'])(
  '%s leaves no copy behind',
  async (address) => {
    const show = open()
    show(address)
    await settled()
    expect(show(address)).toBe(address)
    expect(phone.files.size + localStorage.length).toBe(0)
  },
)

test('an address never chooses where its copy lies', async () => {
  open()('https://a.cn/a.jpg?next=../../x')
  await settled()
  // The extension is taken only from letters and digits after a final dot. This address ends in
  // "/x", so the name is the bare digest.
  expect([...phone.files][0]).toMatch(/^downloads\/imagecache\/[0-9a-f]{32}$/)
})
