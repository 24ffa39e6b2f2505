import { useWindow } from '@/runtime/window'

/** Makes Back ask before it drops unsaved entries. Returns a function that marks the present ones as saved. */
export function useUnsaved(entered: () => unknown, question = '填写的内容还没有保存，确定要离开吗？') {
  const win = useWindow()
  let saved = JSON.stringify(entered())
  win.onBack(async () => {
    if (JSON.stringify(entered()) === saved || (await win.confirm(question))) win.leave()
  })
  return () => void (saved = JSON.stringify(entered()))
}

export const useUnpublished = (entered: () => unknown) => useUnsaved(entered, '内容尚未发布，确定退出吗？')
