import { type Ref, ref } from 'vue'
import { pickPicture } from '@/runtime/gallery'
import { type Scanner, openScanner, readCode } from '@/runtime/scanner'
import { useWindow } from '@/runtime/window'

const PROBLEMS = {
  denied: '相机权限未开启，请在系统设置中允许使用相机',
  unavailable: '无法打开相机',
}

/** Milliseconds that a chosen picture takes at most, once the user is back from the album. */
const CHOSEN_WITHIN = 2000

/**
 * Reads codes with the camera, which is shown in `place`, or from a picture of the album. `album` is the label for
 * the latter.
 */
export function useScanner(
  place: Readonly<Ref<HTMLElement | null>>,
  album: string,
  tell: (text: string) => void,
) {
  const win = useWindow()
  const problem = ref('')
  const state = ref<'loading' | 'scanning' | 'resting'>('loading')
  let camera: Scanner | undefined

  async function look() {
    if (!place.value) return
    problem.value = ''
    camera?.stop()
    camera = openScanner(place.value, win, () => (state.value = 'scanning'))
    const seen = await win.whileOpen(camera.code)
    if (seen.ok) {
      state.value = 'resting'
      onmarked(seen.text)
    } else if (seen.reason !== 'stopped') problem.value = PROBLEMS[seen.reason]
  }

  function rest() {
    camera?.stop()
    state.value = 'resting'
  }

  const onmarked = (text: string) => tell(text.replaceAll('\n', ''))

  async function choosePicture() {
    // The camera must not read another code while the user is choosing.
    rest()
    if ((await win.actionSheet([album])) === 0) await fromDCIM()
    else await look()
  }

  async function fromDCIM() {
    // Browsers before 2023 don't tell that the user has left the album without a picture: they are just back.
    let stay = () => {}
    const back = () => (stay = win.after(CHOSEN_WITHIN, look))
    addEventListener('focus', back, { once: true })
    const picked = await win.whileOpen(pickPicture(win))
    removeEventListener('focus', back)
    stay()
    rest()
    if (!picked.ok && picked.reason === 'cancelled') return look()
    const read = picked.ok && (await win.whileOpen(readCode(picked.path)))
    if (read && read.ok) return onmarked(unquoted(read.text))
    await win.alert('很抱歉，无法识别图片中的二维码')
    win.close()
  }

  win.onShown(look)
  win.onHidden(rest)
  // The call that had the camera is over, or the user has allowed it in the settings.
  win.onResumed(() => {
    if (problem.value && win.isInSight()) void look()
  })
  return { problem, state, choosePicture, fromDCIM }
}

/** Codes in pictures often contain the quotes around the text that they were made from. */
const unquoted = (text: string) => text.replace(/^["']/, '').replace(/["']$/, '')
