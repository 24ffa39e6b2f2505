import { cutTo } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { maskClick } from './events'

const SHEET = 'share'

/** Opens the share sheet over a list, one at a time, and closes it when it is done with. */
export function useShareSheet(title: string) {
  const win = useWindow()
  win.on(maskClick, () => win.close(SHEET))
  return (text: string, href: string) =>
    win.open(
      'goverment/share',
      { title, content: cutTo(text, 50), href, resource: win.id },
      { id: SHEET, popup: { clear: true } },
    )
}
