import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'

/**
 * Returns the function that takes texts over into a form, from something that the user has chosen. What they have
 * typed is only replaced if they agree, and never by nothing; otherwise only the empty fields are filled.
 */
export function useTakeOver() {
  const win = useWindow()
  let taken: Record<string, string> = {}

  return async <Name extends string>(entries: Record<NoInfer<Name>, string>, found: Record<Name, string>) => {
    const names = Object.keys(found) as Name[]
    const typed = names.filter(
      (name) => plainText(entries[name]) && ![taken[name], found[name]].includes(entries[name]),
    )
    taken = found
    const replaces =
      typed.some((name) => found[name]) &&
      (await win.confirm('要用所选的内容替换已填写的内容吗？', '提示', '替换', '保留'))
    for (const name of names)
      if (!typed.includes(name) || (replaces && found[name])) entries[name] = found[name]
  }
}
