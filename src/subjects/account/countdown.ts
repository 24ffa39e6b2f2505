import { ref } from 'vue'
import { useWindow } from '@/runtime/window'

const LENGTH = 60_000

/** The pause before another code may be asked for, as the code button shows it. */
export function useCountdown() {
  const win = useWindow()
  /** 0 while the button can be used. */
  const secondsLeft = ref(0)
  let until = 0
  let stop = () => {}

  function statrtimedown() {
    stoptimedown()
    until = Date.now() + LENGTH
    stop = win.every(1000, timedown)
    timedown()
  }

  // Read from the clock: ticks stand still while the phone is locked.
  function timedown() {
    secondsLeft.value = Math.ceil((until - Date.now()) / 1000)
    if (secondsLeft.value <= 0) stoptimedown()
  }

  function stoptimedown() {
    stop()
    secondsLeft.value = 0
  }

  return { secondsLeft, statrtimedown, stoptimedown }
}
