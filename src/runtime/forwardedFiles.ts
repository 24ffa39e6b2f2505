import { parseAddress } from './address'
import { canShow } from './pictures'
import { hostAnswers } from './reachable'
import { routed } from './request'

// An app on https gets pictures, films and sounds only by https: browsers ask their host so, even where the address
// begins with "http:". What doesn't come that way is fetched through the forwarder, and no page needs to know.
// The service worker could do this with less code, but the browsers inside other apps on iPhones have none.

type MediaFile = HTMLImageElement | HTMLMediaElement | HTMLSourceElement
const FILES = 'img, video, audio, source'
/** Many firewalls swallow what they don't let pass, and a browser would wait for minutes. */
const PATIENCE = 3000

/** What was asked through the forwarder, by the address there. */
const ownAddresses = new Map<string, string>()

function through(address: string) {
  const forwarded = routed(address)
  ownAddresses.set(forwarded, address)
  return forwarded
}

const ownAddress = (file: MediaFile) => ownAddresses.get(file.getAttribute('src') ?? '') ?? file.src
const isFile = (target: unknown): target is MediaFile => target instanceof Element && target.matches(FILES)
const isInsecure = (address: string) => parseAddress(address)?.protocol === 'http:'
const playerOf = (file: HTMLMediaElement | HTMLSourceElement) =>
  file instanceof HTMLMediaElement ? file : file.closest<HTMLMediaElement>('video, audio')

/** Asks the forwarder in place of the host, or the host again. A picture keeps its `src`, which many read. */
function changeWay(file: MediaFile) {
  if (file instanceof HTMLImageElement) {
    if (file.srcset) file.removeAttribute('srcset')
    else file.srcset = through(file.src)
    return
  }
  const player = playerOf(file)
  const isPlaying = player && !player.paused
  const own = ownAddress(file)
  file.src = own === file.src ? through(own) : own
  if (player !== file) player?.load()
  if (isPlaying) player.play().catch(() => {})
}

/** The files that are on their second way, with the address they had then. */
const retried = new WeakMap<MediaFile, string>()

/** A page hears that its file is missing only when it came by neither way. */
function tryOtherWay(event: Event) {
  const file = event.target
  if (!isFile(file) || !isInsecure(ownAddress(file))) return
  // A film that has begun came by this way.
  if (!(file instanceof HTMLImageElement) && playerOf(file)?.readyState) return
  if (retried.get(file) === file.src) return void retried.delete(file)
  event.stopImmediatePropagation()
  changeWay(file)
  retried.set(file, file.src)
}

const answers = new Map<string, Promise<boolean>>()

/** Whether an address's host answers by https. Each is asked once. */
function isAnswered(address: string) {
  const { origin } = new URL(address.replace('http', 'https'))
  const answer = answers.get(origin) ?? hostAnswers(origin, PATIENCE)
  answers.set(origin, answer)
  return answer
}

async function spareWait(file: MediaFile) {
  const { src } = file
  // It was given this address here, after the forwarder had failed.
  if (retried.get(file) === src) return
  if (!isInsecure(src) || (await isAnswered(src)) || file.src !== src) return
  const hasCome = file instanceof HTMLImageElement ? file.complete || file.srcset : playerOf(file)?.readyState
  if (!hasCome) changeWay(file)
}

/** No event tells that a film's poster is missing. */
async function showPoster(film: HTMLVideoElement) {
  const { poster } = film
  if (!isInsecure(poster) || ((await isAnswered(poster)) && (await canShow(poster)))) return
  const forwarded = through(poster)
  if ((await canShow(forwarded)) && film.poster === poster) film.poster = forwarded
}

function follow(changes: MutationRecord[]) {
  for (const { target, addedNodes, attributeName } of changes) {
    if (attributeName === 'src' && target instanceof HTMLImageElement) {
      target.removeAttribute('srcset')
      retried.delete(target)
    }
    for (const node of attributeName ? [target] : addedNodes) {
      if (!(node instanceof Element)) continue
      for (const file of [node, ...node.querySelectorAll(FILES)]) {
        if (!isFile(file)) continue
        if (attributeName !== 'poster') void spareWait(file)
        if (attributeName !== 'src' && file instanceof HTMLVideoElement) void showPoster(file)
      }
    }
  }
}

/** For markup that leaves the document: its files get their own addresses back. */
export function restoreAddresses(file: Element) {
  file.removeAttribute('srcset')
  for (const name of ['src', 'poster']) {
    const own = ownAddresses.get(file.getAttribute(name) ?? '')
    if (own) file.setAttribute(name, own)
  }
  return file
}

const FORMATTING = 'a, b, strong, i, em, u, s, del, sub, sup, small, mark, span, font'

/** Browsers copy elements with all their attributes. */
function copyOwnAddresses(event: ClipboardEvent) {
  // While a field has its own selection, Firefox may still tell that of the document.
  if (event.target instanceof Element && event.target.matches('input, textarea')) return
  const selection = getSelection()
  if (!selection?.rangeCount || !event.clipboardData) return
  const range = selection.getRangeAt(0)
  const holder = document.implementation.createHTMLDocument().body
  holder.append(range.cloneContents())
  const markup = holder.innerHTML
  holder.querySelectorAll(FILES).forEach(restoreAddresses)
  if (holder.innerHTML === markup) return
  // The formatting around a selection is copied, too.
  const { commonAncestorContainer: within } = range
  let around = within instanceof Element ? within : within.parentElement
  for (; around?.matches(FORMATTING); around = around.parentElement) {
    const shell = around.cloneNode() as Element
    shell.append(...holder.childNodes)
    holder.append(shell)
  }
  event.clipboardData.setData('text/html', holder.innerHTML)
  event.clipboardData.setData('text/plain', selection.toString())
  event.preventDefault()
  if (event.type === 'cut') document.execCommand('delete')
}

/** Does nothing in an app on http: there browsers fetch all files themselves. */
export function forwardFiles() {
  if (location.protocol !== 'https:') return
  document.addEventListener('error', tryOtherWay, true)
  document.addEventListener('copy', copyOwnAddresses)
  document.addEventListener('cut', copyOwnAddresses)
  const attributeFilter = ['src', 'poster']
  new MutationObserver(follow).observe(document, { childList: true, subtree: true, attributeFilter })
}
