/*
 * Checks that incomplete file entries neither break an article nor vanish from its attachments
 * when sorted by address.
 */
import { expect, test } from 'vitest'
import { addPictures, named, sortFiles } from './files'

test('files without a name or an address, and no list at all, spoil no article', () => {
  const [picture, nameless, lost] = [
    { FileName: 'a.jpg', FileUrl: 'https://h/a.jpg' },
    { FileUrl: 'https://h/b.pdf' },
    { FileName: 'c.jpg' },
  ] as { FileName: string; FileUrl: string }[]
  const files = [picture!, nameless!, lost!]
  expect(sortFiles('文', files)).toEqual({
    markup: '文<img src="https://h/a.jpg">',
    attachments: [nameless, lost],
  })
  // By name `c.jpg` is a picture too, but without an address it adds no tag.
  expect(sortFiles('文', files, 'FileName')).toMatchObject({ markup: '文<img src="https://h/a.jpg">' })
  expect(named([nameless!, lost!])).toEqual([
    { FileName: '附件', FileUrl: 'https://h/b.pdf' },
    { FileName: 'c.jpg', FileUrl: '' },
  ])
  // An empty string doesn't trigger the parameter's default, so the array check has to catch it.
  expect(addPictures('文', '' as never)).toBe('文')
})
