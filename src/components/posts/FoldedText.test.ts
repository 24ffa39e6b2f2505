/*
 * Mounts the component and takes a button as the sign that the text is folded.
 */
import { expect, test } from 'vitest'
import { createApp } from 'vue'
import FoldedText from './FoldedText.vue'

const paragraph = (length: number) =>
  `<p style="text-indent: 2em; line-height: 1.75">${'学'.repeat(length)}</p>`

// 120 characters fit and 121 fold; tags and styles don't count, but bare `<` signs do.
test.each([
  [paragraph(60) + paragraph(60), false],
  [paragraph(60) + paragraph(61), true],
  ['<'.repeat(121), true],
])('%s folds by what is read of it: %s', (text, folds) => {
  const root = document.createElement('div')
  createApp(FoldedText, { text }).mount(root)
  expect(root.querySelector('button') !== null).toBe(folds)
})
