import { ref } from 'vue'
import { useWindow } from '@/runtime/window'

const LENGTH = 60_000

/** Counts the seconds until the user can request another code. */
export function useCountdown() {
  const win = useWindow()
  /** 0 while the button can be used. */
  const secondsLeft = ref(0)
  let began = { clock: 0, running: 0 }
  let stop = () => {}

  function statrtimedown() {
    stoptimedown()
    began = { clock: Date.now(), running: performance.now() }
    stop = win.every(1000, timedown)
    timedown()
  }

  // `performance.now()` stops while the phone is locked, and the clock may be set back: the longer time counts.
  function timedown() {
    const passed = Math.max(Date.now() - began.clock, Math.round(performance.now() - began.running))
    secondsLeft.value = Math.ceil((LENGTH - passed) / 1000)
    if (secondsLeft.value <= 0) stoptimedown()
  }

  function stoptimedown() {
    stop()
    secondsLeft.value = 0
  }

  return { secondsLeft, statrtimedown, stoptimedown }
}
