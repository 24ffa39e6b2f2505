import { expect, test } from 'vitest'
import { missingPages } from './missingPages'

test('a page that is built is no longer listed as missing', () => {
  const built = Object.keys(import.meta.glob('./pages/**/*.vue')).map((file) =>
    file.slice('./pages/'.length, -'.vue'.length),
  )
  expect(missingPages.filter((page) => built.includes(page))).toEqual([])
})
