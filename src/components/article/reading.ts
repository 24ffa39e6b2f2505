import { computed, ref } from 'vue'
import { chosenStep, sizeOfStep } from '@/core/fontSize'
import { copyText } from '@/runtime/clipboard'
import { useWindow } from '@/runtime/window'
import FontSizeChooser from '../FontSizeChooser.vue'

/** The reading size, chosen once for all articles, and the menu in an article's header. */
export function useReading() {
  const win = useWindow()
  const step = ref(chosenStep())
  // It may have been changed in another article meanwhile.
  win.onShown(() => (step.value = chosenStep()))

  const chooseSize = async () => (step.value = (await win.ask<number>(FontSizeChooser)) ?? step.value)

  async function openMenu(link?: string | null) {
    const choice = await win.actionSheet(link ? ['字体设置', '复制链接'] : ['字体设置'])
    if (choice === 0) await chooseSize()
    if (choice === 1 && link) win.toast((await copyText(link)) ? '复制成功' : '复制失败')
  }

  /** For the texts that follow the reading size. */
  const size = computed(() => ({ fontSize: `${sizeOfStep(step.value)}em` }))
  return { size, openMenu, chooseSize }
}
