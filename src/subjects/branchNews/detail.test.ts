/*
 * Checks that bodyOf puts the origin of the item's address before picture paths starting with one
 * slash, and leaves other picture addresses, links and data-src untouched.
 */
import { expect, test } from 'vitest'
import { bodyOf } from './detail'
import type { BranchNewsItem } from './records'

/**
 * Encoded, as a ContentUrl is. Its port belongs to the origin and must come back in the results.
 */
const ADDRESS = encodeURIComponent('http://party.example:81/moru/v1/get/news/guid')

test.each([
  ["文<img src='/up/a.jpg'/><br />", "文<img src='http://party.example:81/up/a.jpg'/><br />"],
  ['<IMG alt="a" src="/up/a.jpg">', '<IMG alt="a" src="http://party.example:81/up/a.jpg">'],
  ['<img src="https://h/a.jpg"><img src="//h/a.jpg">', '<img src="https://h/a.jpg"><img src="//h/a.jpg">'],
  ['<a href="/b"><img data-src="/a.jpg"></a>', '<a href="/b"><img data-src="/a.jpg"></a>'],
])('of %s only the pictures named by path are looked up on the service of the item', (NewsContent, body) => {
  const file = { FileUrl: '/up/b.jpg' }
  const item = { NewsContent, FileEntityList: [file] } as BranchNewsItem
  expect(bodyOf(item, ADDRESS)).toBe(`${body}<img src="http://party.example:81/up/b.jpg">`)
})
