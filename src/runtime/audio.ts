import { shallowReactive } from 'vue'
import type { Owner } from './owner'

export interface Player {
  readonly currentState: 'pause' | 'play'
  /** The share played, in percent; 0 until the length is known. */
  readonly progress: number
  /** Seconds; not a number until the length is known. */
  readonly length: number
  /** Plays, or pauses when it is playing. */
  play(): void
  pause(): void
  /** Another sound; it starts paused. */
  setSource(address: string): void
}

/** Plays one sound until its owner closes. The player is reactive; `failed` is called when the sound can't be played. */
export function openPlayer(owner: Owner, { src = '', autoplay = false, failed = () => {} } = {}): Player {
  const sound = new Audio()
  sound.preload = 'metadata'
  // Only what stands in the document is fetched through the forwarder when it doesn't come.
  document.body.append(sound)
  let timer: ReturnType<typeof setInterval> | undefined

  const player = shallowReactive({
    currentState: 'pause' as Player['currentState'],
    progress: 0,
    length: NaN,
    play() {
      if (player.currentState === 'play') return player.pause()
      player.currentState = 'play'
      timer = setInterval(showProgress, 50)
      if (sound.error) sound.load()
      // `play` also rejects when the sound is paused before it has started, or comes another way: that is no failure.
      sound.play().catch((error: DOMException) => error.name === 'NotAllowedError' && fail())
    },
    pause() {
      clearInterval(timer)
      player.currentState = 'pause'
      sound.pause()
    },
    setSource(address: string) {
      player.pause()
      player.length = NaN
      player.progress = 0
      if (address) sound.src = address
      else sound.removeAttribute('src')
    },
  })

  function fail() {
    if (player.currentState === 'pause') return
    player.pause()
    failed()
  }
  sound.onerror = fail

  function showProgress() {
    player.progress = sound.duration > 0 ? (sound.currentTime * 100) / sound.duration : 0
    if (sound.ended) player.pause()
  }
  sound.ondurationchange = () => (player.length = sound.duration)

  owner.whenClosed(() => {
    player.setSource('')
    sound.load()
    sound.remove()
  })
  if (src) player.setSource(src)
  if (autoplay) player.play()
  return player
}
