import { phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'

/** The phone's status bar has this colour while the page is on the screen. */
export function useStatusBar(colour: string) {
  const win = useWindow()
  win.onShown(() => phone.paintStatusBar(colour))
  win.onHidden(() => phone.paintStatusBar('#D33D3C'))
}
