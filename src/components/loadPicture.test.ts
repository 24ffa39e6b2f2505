/*
 * Ties state texts to exact picture class names, odd capitals included; unknown and empty texts
 * get `no_data`.
 */
import { expect, test } from 'vitest'
import { loadPicture } from './loadPicture'

test.each([
  ['加载中...', 'loaderrs'],
  ['暂时没有内容', 'no_data'],
  ['服务器异常，正在修复，您可能需要等待片刻', 'sySTEM_ERROR'],
  ['当前网络不可用，请检查您的网络设置', 'no_NETWORK'],
  ['该栏目尚未开放', 'no_data'],
  ['', 'no_data'],
])('the text "%s" goes with the picture %s', (text, picture) => {
  expect(loadPicture(text)).toBe(picture)
})
