/*
 * Turns one stretch of speech into plain text through the browser's recogniser. `listen` makes a
 * new one for each call, and its handlers only note the outcome in `heard`. The promise is settled
 * when the recogniser ends, so a result, an error, the time-out and the owner's closing all leave
 * by `onend`.
 */
import { type Outcome, refused } from './outcome'
import type { Owner } from './owner'

interface Recognition {
  lang: string
  onstart: (() => void) | null
  onresult: ((event: { results: ArrayLike<ArrayLike<{ transcript: string }>> }) => void) | null
  onerror: ((event: { error: string }) => void) | null
  onend: (() => void) | null
  start(): void
  stop(): void
  abort(): void
}

declare global {
  interface Window {
    SpeechRecognition?: new () => Recognition
    webkitSpeechRecognition?: new () => Recognition
  }
}

type Heard = Outcome<{ text: string }, 'denied' | 'unavailable' | 'silent'>

// Between digits a point or comma belongs to a number.
const PUNCTUATION = /[，。、；：？！…]|[,.?!;:](?!\d)/g

const recogniser = () => window.SpeechRecognition ?? window.webkitSpeechRecognition

/** Whether the phone understands speech at all. */
export const canListen = () => !!recogniser()

/** Listens once and answers with the words, without punctuation. After the time-out it takes what it has heard. */
export function listen(owner: Owner, { timeout = 10_000, started = () => {} } = {}) {
  return new Promise<Heard>((answer) => {
    const Recogniser = recogniser()
    if (!Recogniser) return answer(refused('unavailable'))
    const recognition = new Recogniser()
    // Unlike `abort`, `stop` still lets a result come for what was said so far.
    const timer = setTimeout(() => recognition.stop(), timeout)
    let heard: Heard = refused('silent')
    recognition.lang = 'zh-CN'
    recognition.onstart = started
    recognition.onresult = ({ results }) => {
      const text = Array.from(results, (result) => result[0]?.transcript ?? '').join('')
      // Blank text leaves `heard` as it was; "3.5米。" becomes "3.5米".
      if (text.trim()) heard = { ok: true, text: text.replace(PUNCTUATION, '').trim() }
    }
    recognition.onerror = ({ error }) => {
      // These replace even words already heard, while `no-speech` and `aborted` leave `heard`
      // alone.
      if (error === 'not-allowed') heard = refused('denied')
      else if (error !== 'no-speech' && error !== 'aborted') heard = refused('unavailable')
    }
    recognition.onend = () => {
      clearTimeout(timer)
      answer(heard)
    }
    // `onend` follows an abort too, so the promise doesn't stay open.
    owner.whenClosed(() => recognition.abort())
    recognition.start()
  })
}
