import { isIOS } from '@/runtime/phone'
import { type PageWindow, useWindow } from '@/runtime/window'

const CANCEL = '取消'

/** The usual question before a deletion, for an action's `confirm`. */
export const DELETION: Parameters<PageWindow['confirm']> = ['确认删除吗？', '删除', '删除']

/** The title of the questions about meetings and theme days, and theirs before a deletion. */
export const HINT = '墨如先锋提示'
export const SURE_TO_DELETE: typeof DELETION = ['是否确定删除?', HINT]

/** Questions with a confirming and a cancelling button, in the platform's order: on iOS the confirming one is last. */
export function useTwoButtons() {
  const win = useWindow()
  const buttons = (confirm: string) => (isIOS() ? [CANCEL, confirm] : [confirm, CANCEL])
  const place = () => (isIOS() ? 1 : 0)
  return {
    /** Answers with what was entered, or nothing when cancelled. */
    async prompt(
      text: string,
      title: string,
      hint: string,
      kind?: 'text' | 'password' | 'tel',
      entered?: string,
    ) {
      const { index, value } = await win.prompt(text, title, hint, buttons('确定'), kind, entered)
      return index === place() ? value : undefined
    },
  }
}
