/*
 * Compares the app's cipher with Node's own in both directions, with a 16-character key for CBC
 * and a 32-character key for ECB.
 */
import { createCipheriv } from 'node:crypto'
import { expect, test } from 'vitest'
import { type CipherSettings, decipher, encipher } from './aes'

const CBC: CipherSettings = { key: '0123456789abcdef', iv: 'fedcba9876543210', mode: 'CBC' }
const ECB: CipherSettings = { key: '0123456789abcdef0123456789abcdef', iv: '', mode: 'ECB' }

/** Enciphers as a service does, by Node's own cipher. */
function service(text: string, { key, iv, mode }: CipherSettings) {
  // The name needs the key's length in bits: 16 characters give aes-128-cbc, 32 give aes-256-ecb.
  const cipher = createCipheriv(`aes-${key.length * 8}-${mode.toLowerCase()}`, key, iv || null)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

test.each([
  ['an identity number', '11010519491231002X', CBC],
  ['a whole block', '0123456789abcdef', CBC],
  ['Chinese text', '设备：手机 📱', CBC],
  ['a service without iv', '11010519491231002X', ECB],
])('the services and the app read each other: %s', (_, text, settings) => {
  expect(encipher(text, settings)).toBe(service(text, settings))
  expect(decipher(service(text, settings), settings)).toBe(text)
})

test('what was never enciphered, or with another key, comes back unchanged', () => {
  // This key is as long as the right one, so the mismatch only shows while deciphering, where
  // `decipher` catches the error and returns its input.
  const foreign = service('11010519491231002X', { ...CBC, key: 'another key, 16.' })
  for (const text of ['', '11010519491231002X', '110105491231002', '张三', foreign]) {
    expect(decipher(text, CBC)).toBe(text)
  }
  expect(encipher('', CBC)).toBe('')
})
