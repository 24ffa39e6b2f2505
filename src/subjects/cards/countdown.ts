import { ref } from 'vue'
import { local } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'

const SECONDS_LEFT = 'grkVerificationCode'

/** Seconds until the bank can be asked for another code. They are stored, because both forms share them. */
export function useBankCountdown() {
  const win = useWindow()
  const secondsLeft = ref(0)

  function timedown() {
    secondsLeft.value = Math.max(0, Number(local.get(SECONDS_LEFT)) || 0)
    if (!secondsLeft.value) return local.remove(SECONDS_LEFT)
    local.set(SECONDS_LEFT, String(secondsLeft.value - 1))
    win.after(1000, timedown)
  }

  function start() {
    local.set(SECONDS_LEFT, '10')
    timedown()
  }

  timedown()
  return { secondsLeft, start }
}
