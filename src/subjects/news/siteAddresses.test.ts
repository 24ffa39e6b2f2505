/*
 * Checks that relative picture addresses become whole, whole ones stay, and other attributes go.
 */
import { expect, test } from 'vitest'
import { replaceImgRelativeUrl } from './siteAddresses'

// `up/http.png` contains "http" but is relative, so looking for that text anywhere in the address
// would fail.
test.each([
  ['<p>文<img class="a" width="9" src="up/a.png"></p>', '<p>文<img src="https://web.example/up/a.png"></p>'],
  ["<IMG onerror='x()' src='up/http.png'>", '<img src="https://web.example/up/http.png">'],
  ['<img src="https://other.example/a.png">', '<img src="https://other.example/a.png">'],
])('the pictures of %s get whole addresses and lose the rest', (markup, result) =>
  expect(replaceImgRelativeUrl('https://web.example/', markup)).toBe(result),
)
