import { reactive, ref } from 'vue'
import { ownEvent } from '@/runtime/events'
import type { PagePath } from '@/runtime/pages'
import { useWindow } from '@/runtime/window'
import { useTabHost } from './tabHost'

/** A list of participants tells the window with its tabs both counts. */
export const changeTitle = ownEvent<{ signs?: number; unsigns?: number }>('changeTitle')

/** The tabs of those who have signed in and those who haven't, for a `SegmentBar`. */
export function useSignInTabs(signed: PagePath, unsigned: PagePath, extras: object) {
  const chosen = useTabHost([signed, unsigned].map((page) => ({ page, extras })))
  const labels = ref(['已签到', '未签到'])
  useWindow().on(changeTitle, ({ signs, unsigns }) => {
    labels.value = [`已签到(${signs ?? 0}人)`, `未签到(${unsigns ?? 0}人)`]
  })
  return reactive({ chosen, labels })
}
