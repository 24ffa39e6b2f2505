import { ref } from 'vue'
import { articleStyle } from '@/core/fontSize'
import { useWindow } from '@/runtime/window'
import FontSizeChooser from '../FontSizeChooser.vue'
import { copyLink } from '../copyLink'

/** The reading size, chosen once for all articles, and the menu in an article's header. */
export function useReading() {
  const win = useWindow()
  /** For the texts that follow the reading size. */
  const size = ref(articleStyle())
  const update = () => (size.value = articleStyle())
  // It may have been changed in another article meanwhile.
  win.onShown(update)

  async function chooseSize() {
    await win.ask(FontSizeChooser)
    update()
  }

  const openMenu = (link?: string) =>
    win.menu({ 字体设置: chooseSize, 复制链接: !!link && (() => copyLink(win, link)) })

  return { size, openMenu, chooseSize }
}
