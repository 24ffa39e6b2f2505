/*
 * Runs the cipher on the deployment's own settings file, whose path is relative to the working
 * directory, and expects the text back.
 */
import { readFileSync } from 'node:fs'
import { beforeEach, expect, test } from 'vitest'
import { setSettings } from '@/runtime/settings'
import { decryptByAES, encryptByAES } from './cipher'

beforeEach(() => {
  setSettings(JSON.parse(readFileSync('public/settings.json', 'utf8')))
})

test('the deployment settings hold a working cipher', () => {
  const enciphered = encryptByAES('11010519491231002X')
  expect(enciphered).not.toContain('1101')
  expect(decryptByAES(enciphered)).toBe('11010519491231002X')
})
