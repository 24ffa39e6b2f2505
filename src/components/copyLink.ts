/*
 * Copies a link and shows the outcome as a toast; without a link it reports failure and leaves the
 * clipboard alone.
 */
import { copyText } from '@/runtime/clipboard'
import type { PageWindow } from '@/runtime/window'

export const copyLink = async (win: PageWindow, link?: string) =>
  win.toast(link && (await copyText(link)) ? '复制成功' : '复制失败')
