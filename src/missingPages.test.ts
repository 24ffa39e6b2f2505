/*
 * Keeps the list in step with the page files: building a page fails this until its entry goes.
 */
import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { missingPages } from './missingPages'

test('a page that is built is no longer listed as missing', () => {
  const built = missingPages.filter((page) => existsSync(`src/pages/${page}.vue`))
  expect(built, 'Take these out of src/missingPages.ts').toEqual([])
})
