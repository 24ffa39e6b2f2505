import { expect, test } from 'vitest'
import { cleanMarkup, cleanTitle } from './markup'
import { plainText } from './texts'

test.each([
  ['a script', '<p>一</p><script>alert(1)</script>', '<p>一</p>'],
  [
    'an event attribute',
    '<img src="https://a.cn/1.jpg" onerror="alert(1)">',
    '<img src="https://a.cn/1.jpg">',
  ],
  ['a script address', '<a href="javascript:alert(1)">看</a>', '<a>看</a>'],
  ['a hidden script address', '<a href=" jav&#x09;ascript:alert(1)">看</a>', '<a>看</a>'],
  ['a frame', '<iframe src="https://a.cn"></iframe>文', '文'],
  ['a form', '<form action="https://a.cn"><input name="密码"><button>登录</button></form>', '登录'],
  ['an app style by class or id', '<div class="dialog-mask" id="app">文</div>', '<div>文</div>'],
  ['a style sheet', '<style>*{display:none}</style><b>文</b>', '<b>文</b>'],
  [
    'a style that leaves the window',
    '<p style="position:fixed;inset:0;color:red;background:url(https://a.cn/t)">文</p>',
    '<p style="color:red">文</p>',
  ],
  [
    'a style hidden in the value of another',
    `<p style='text-decoration:"x;position:fixed";color:red'>文</p>`,
    '<p style="color:red">文</p>',
  ],
  ['drawn script', '<svg><a xlink:href="javascript:alert(1)"><text>文</text></a></svg>', ''],
  ['a picture of the app itself', '<img src="/settings.json">', '<img>'],
])('%s is dropped', (_name, markup, expected) => {
  expect(cleanMarkup(markup)).toBe(expected)
})

test('text, tables, pictures and web links stay as they are', () => {
  const markup =
    '<h2>标题</h2><table><tbody><tr><td colspan="2">一</td></tr></tbody></table>' +
    '<p style="text-align:center"><a href="http://a.cn/x?y=1">看</a><img src="//a.cn/1.jpg" alt="图"></p>'
  expect(cleanMarkup(markup)).toBe(markup)
})

test('a title keeps the formatting of its words only, in the size of its place', () => {
  expect(
    cleanTitle(
      '<p style="color:red"><span style="color:red;font-size:900px">要闻</span> <a href="https://a.cn"><img src="https://a.cn/1.jpg">看</a></p>',
    ),
  ).toBe('<span style="color:red">要闻</span> 看')
  expect(plainText('<b>要闻</b> &amp;')).toBe('要闻 &')
})

test.each([
  ['<Excel入门>', '<Excel入门>'],
  ['学习<Word>', '学习<Word>'],
  ['a<b 且 c>d', 'a<b 且 c>d'],
  ['人数<n', '人数<n'],
  ['<font color=red>要闻</font><br/><o:p></o:p>', '要闻'],
  ['摘要<span style="col', '摘要'],
])('the title %s reads %s', (title, read) => expect(plainText(title)).toBe(read))
