/*
 * Runs one speech recognition at a time for a page, passing the recognised text to `heard` or
 * showing a toast on failure.
 */
import { ref } from 'vue'
import { clearFocus } from '@/runtime/keyboard'
import { canListen, listen } from '@/runtime/speech'
import { useWindow } from '@/runtime/window'

const PROBLEMS = {
  denied: '请允许使用麦克风',
  unavailable: '当前环境暂不支持语音识别',
  silent: '',
}

/** Speech input. Offer none where `canListen` says no. */
export function useSpeech(heard: (text: string) => unknown, started?: () => void) {
  const win = useWindow()
  const listening = ref(false)

  async function speak() {
    if (listening.value) return
    // Set before the first await, so that a second tap returns at the check above.
    listening.value = true
    clearFocus()
    const outcome = await win.whileOpen(listen(win, { started }))
    listening.value = false
    if (outcome.ok) heard(outcome.text)
    else win.toast(PROBLEMS[outcome.reason])
  }

  return { listening, speak, canListen }
}
