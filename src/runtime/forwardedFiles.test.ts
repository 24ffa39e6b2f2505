// @vitest-environment-options { "url": "https://app.example/" }
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { forwardFiles } from './forwardedFiles'
import { routeRequests } from './request'

const OWN = 'http://old.example/a.jpg'
const FORWARDED = 'https://app.example/forward/http%3A%2F%2Fold.example%2Fa.jpg'
/**
 * What a host answered is remembered by origin across tests, so each test uses a host name of its
 * own.
 */
const hostAnswers = vi.fn<() => Promise<unknown>>()

beforeAll(() => {
  vi.stubGlobal('fetch', hostAnswers)
  vi.useFakeTimers()
  routeRequests((address) => `https://app.example/forward/${encodeURIComponent(address)}`)
  forwardFiles()
})
afterEach(() => document.body.replaceChildren())

/** What the page hears of its picture, and by which way that was asked for. */
function show(src: string) {
  const picture = new Image()
  const heard = vi.fn()
  picture.onerror = heard
  picture.src = src
  document.body.append(picture)
  // An error event doesn't bubble, but the capturing listener on the document runs before `heard`
  // and can stop it there. That needs the picture to be in the document.
  const fail = () => void picture.dispatchEvent(new Event('error'))
  return { picture, heard, fail }
}
/**
 * Lets the mutation observer and the promises after it run, without using up any of the patience
 * with a silent host.
 */
const settled = () => vi.advanceTimersByTimeAsync(0)

test('a page hears of a missing picture once it came by neither way, and its own answer is shown', async () => {
  hostAnswers.mockResolvedValue({})
  const { picture, heard, fail } = show(OWN)
  await settled()
  expect(picture.srcset).toBe('')
  fail()
  expect([picture.src, picture.srcset, heard.mock.calls.length]).toEqual([OWN, FORWARDED, 0])
  fail()
  expect(heard).toHaveBeenCalledOnce()
  // A new `src` clears both the `srcset` and the note that the second way was tried.
  picture.src = 'data:,'
  await settled()
  expect(picture.srcset).toBe('')
  // The same picture again, as when its row is drawn anew, has both ways again.
  picture.src = OWN
  await settled()
  fail()
  expect(picture.srcset).toBe(FORWARDED)
})

test('a host that keeps silent is spared, unless the forwarder refuses its picture: it may just be slow', async () => {
  hostAnswers.mockReturnValue(new Promise(() => {}))
  const address = 'http://slow.example/a.jpg'
  const { picture, heard, fail } = show(address)
  // The patience is 3000 ms: at 2900 the host still has time, at 3100 the forwarder is asked.
  await vi.advanceTimersByTimeAsync(2900)
  expect(picture.srcset).toBe('')
  await vi.advanceTimersByTimeAsync(200)
  expect(picture.srcset).toContain('forward')
  fail()
  expect([picture.src, picture.srcset, heard.mock.calls.length]).toEqual([address, '', 0])

  // The silence of this host is already known, so its next picture changes over without another
  // wait.
  const next = show('http://slow.example/b.jpg')
  await settled()
  expect(next.picture.srcset).toContain('forward')
})

test('a missing film is asked for once by each way, also when its host is known to keep silent', async () => {
  hostAnswers.mockRejectedValue(new TypeError())
  const film = document.createElement('video')
  const heard = vi.fn()
  film.onerror = heard
  film.src = 'http://shut.example/film.mp4'
  document.body.append(film)
  const asked: string[] = []
  // The first error moves the film from the forwarder to its own address, the second reaches the
  // page. The bound of 5 ends the loop should the two ways alternate forever.
  while (!heard.mock.calls.length && asked.length < 5) {
    await settled()
    asked.push(film.src)
    film.dispatchEvent(new Event('error'))
  }
  const forwarded = 'https://app.example/forward/http%3A%2F%2Fshut.example%2Ffilm.mp4'
  expect(asked).toEqual([forwarded, 'http://shut.example/film.mp4'])
})

test('pictures that are named with https stay as they are', async () => {
  const { picture, heard, fail } = show('https://new.example/a.jpg')
  await settled()
  fail()
  expect([picture.srcset, heard.mock.calls.length]).toEqual(['', 1])
})
