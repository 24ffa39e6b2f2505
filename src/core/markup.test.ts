/*
 * Feeds markup to the cleaning functions and checks what comes back, either as an exact string or,
 * for hostile input, by parsing it again in `dangers` and listing what is left. `editedMarkup`
 * relies on the originals that an earlier `markupToEdit` has stored under each element's key, so
 * the tests chain the two. The titles at the end also go through `plainText`. All of it needs a
 * DOM, as the cleaning and `dangers` both parse markup.
 */
import { expect, test } from 'vitest'
import { cleanMarkup, cleanTitle, editedMarkup, markupToEdit, removeStyle } from './markup'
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
  [
    'a line thick enough to cover other rows',
    '<p style="text-decoration:underline 900px red">文</p>',
    '<p style="text-decoration:underline">文</p>',
  ],
  ['drawn script', '<svg><a xlink:href="javascript:alert(1)"><text>文</text></a></svg>', ''],
  ['a forged key of an edited element', '<p data-kept="1">文</p>', '<p>文</p>'],
  ['a picture of the app itself', '<img src="/settings.json">', '<img>'],
])('%s is dropped', (_name, markup, expected) => {
  expect(cleanMarkup(markup)).toBe(expected)
})

test('text, tables, pictures and web links stay as they are', () => {
  // The comparison is exact, so this is written as the cleaner writes it: with a `tbody`, which
  // the parser would otherwise insert, and without a space after the colon of a style.
  const markup =
    '<h2>标题</h2><table><tbody><tr><td colspan="2">一</td></tr></tbody></table>' +
    '<p style="text-align:center"><a href="http://a.cn/x?y=1">看</a><img src="//a.cn/1.jpg" alt="图"></p>'
  expect(cleanMarkup(markup)).toBe(markup)
})

/** Everything that could run, load a page, lead into the app or ask for a password. */
function dangers(markup: string) {
  // Parsing the result once more shows what a browser would make of it. In a template nothing
  // loads or runs meanwhile.
  const holder = document.createElement('template')
  holder.innerHTML = markup
  // Each attribute is tested as one `name=value` text. Handlers are found by a name that begins
  // with `on`, script addresses by how the value begins, so a `title` that merely quotes `<img
  // onerror=1>` isn't reported.
  return [...holder.content.querySelectorAll('*')].flatMap((element) => [
    ...(element.matches('script, style, svg, math, form, input, button, object, embed, base, link, meta')
      ? [element.localName]
      : []),
    ...Array.from(element.attributes, ({ name, value }) => `${name}=${value}`).filter((attribute) =>
      /^on|^(?:srcdoc|action|formaction)=|^[\w:]+=\s*(?:javascript|vbscript|data:text)/i.test(attribute),
    ),
  ])
}

// Several rows nest elements so that a second parsing could read them differently from the first,
// or hide a tag in a `title`, where it is harmless only as long as it stays an attribute value.
test.each([
  '<script>1</script><img src="x" onerror="1"><body onload="1"><video onplay="1"><source onerror="1"></video>',
  '<a href=" jav&#x09;ascript:1">文</a><a href="data:text/html,<script>1</script>">文</a>',
  '<video src="javascript:1" poster="javascript:1"></video><audio src=" vbscript:1"></audio>',
  '<iframe src="javascript:1"></iframe><iframe srcdoc="<script>1</script>"></iframe>',
  '<iframe src="https://a.cn">&lt;/iframe>&lt;img src=x onerror=1></iframe>',
  '<iframe></iframe><img title="</iframe><img src=x onerror=1>">',
  '<form action="/x"><input><button formaction="javascript:1">登录</button></form>',
  '<object data="x"></object><embed src="x"><base href="//a.cn"><link rel="stylesheet" href="//a.cn"><meta>',
  '<svg><style><img title="</style><img src=x onerror=1>"></svg>',
  '<form><math><mtext></form><form><mglyph><style></math><img src onerror=1>',
  '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=1 onerror=1&gt;">',
  '<picture><img title="</picture></template><script>1</script>" src="x"></picture>',
])('nothing of %s runs, in a title, an article or the editor, nor goes back from it', (hostile) => {
  const drawn = [cleanTitle(hostile), cleanMarkup(hostile), removeStyle(hostile), markupToEdit(hostile)]
  for (const markup of drawn) {
    expect(dangers(markup)).toEqual([])
    // An empty address is allowed, because `removeStyle` gives `src=""` to a picture that has lost
    // its own. Any other must lead to the web.
    expect(markup).not.toMatch(/<iframe|\b(?:src|href|poster)="(?!"|https?:|\/\/)/)
  }
  // The originals put back here don't pass `cleanMarkup` again: they were copied after
  // `harmlessMarkup`, and that step alone has to keep them harmless. Addresses aren't checked,
  // since those within the publisher's site are meant to return.
  expect(dangers(editedMarkup(markupToEdit(hostile)))).toEqual([])
})

// Each row holds something that the editor doesn't draw as it stands: a `big` becomes a span, a
// frame an empty video, and a class or a site's own address is left out. The spaces within the
// styles survive only because the original element comes back, not its cleaned copy.
test.each([
  [
    'pictures and links within its site',
    '<img src="/uploads/a.jpg" alt="图"><a href="../b.html" target="_blank">看</a>',
  ],
  [
    'a table',
    '<table border="1" cellpadding="3"><tbody><tr><td valign="top" bgcolor="#eee">一</td></tr></tbody></table>',
  ],
  ['styles', '<p class="lead" style="margin: 0 8px; line-height: 2; color: red">一<big>二</big></p>'],
  [
    'a video',
    '<video src="/a.mp4" poster="a.jpg" width="600"></video><video><source src="//a.cn/b.mp4" type="video/mp4"></video>',
  ],
  ["another site's player", '<iframe src="https://a.cn/v/1" width="600" allowfullscreen=""></iframe>'],
  [
    'words of other kinds',
    '<header><ruby>汉<rt>hàn</rt></ruby></header><p data-x="100%">&lt;b&gt; &amp;</p>',
  ],
])('an edited text keeps %s', (_name, markup) => {
  const drawn = markupToEdit(markup)
  expect(editedMarkup(drawn)).toBe(markup)
  // Tags and attributes come from the originals but the content from the drawn text, so what the
  // user types is kept. Rows without 一 just repeat the check above.
  expect(editedMarkup(drawn.replace('一', '一、'))).toBe(markup.replace('一', '一、'))
  // Unlike in the test of hostile markup, an empty address fails here: `cleanMarkup` removes an
  // address that it refuses and puts nothing in its place.
  expect(drawn).not.toMatch(/<iframe|class=|\s(?:src|href|poster)="(?!https?:|\/\/)/)
})

// `autoplay` isn't among the allowed attributes, and the controls are added to `video` and `audio`
// but not to `source`, which is no media element.
test('an article plays its videos from the web, and only when asked to', () => {
  expect(
    removeStyle(
      '<video autoplay src="https://a.cn/a.mp4"></video><audio autoplay><source src="http://a.cn/a.mp3"></audio>',
    ),
  ).toBe(
    '<video src="https://a.cn/a.mp4" controls="" playsinline=""></video><audio controls="" playsinline=""><source src="http://a.cn/a.mp3"></audio>',
  )
})

// `src` is tried before `data-src`, and the first that is a web address after trimming wins;
// `about:blank` is none, so the address kept aside is taken. A Flash embed is passed over by its
// type, whatever its address. Addresses are expected as serialized markup, hence `&amp;`.
test.each([
  ['', '<p>一<iframe src="https://a.cn/v/1" allowfullscreen></iframe>二</p>', 'https://a.cn/v/1'],
  ['without a protocol', '<iframe src=" //a.cn/v.html?id=1&amp;p=2"></iframe>', '//a.cn/v.html?id=1&amp;p=2'],
  ['that loads later', '<iframe data-src="https://a.cn/v/1"></iframe>', 'https://a.cn/v/1'],
  [
    'that loads later in place of a blank',
    '<iframe src="about:blank" data-src="//a.cn/1"></iframe>',
    '//a.cn/1',
  ],
  [
    'of an older kind',
    '<object><embed src="http://a.cn/1.mp4" type="video/x-ms-asf-plugin"></object>',
    'http://a.cn/1.mp4',
  ],
  ['for Flash', '<embed src="http://a.cn/1.swf" type="application/x-shockwave-flash">', undefined],
  ['with a script', '<iframe src="javascript:alert(1)" data-src="data:text/html,1"></iframe>', undefined],
  ['of the app itself', '<iframe src="/?page=login"></iframe><iframe srcdoc="1"></iframe>', undefined],
])('in an article a link leads to the film of a frame %s', (_kind, markup, address) => {
  const links = address ? [`<a href="${address}">点击观看视频</a>`] : []
  // The pattern is greedy and would join several links into one match, so a second link fails the
  // comparison, too.
  expect(removeStyle(markup).match(/<a.*<\/a>/g) ?? []).toEqual(links)
  // Only the cleaner for reading adds the link. In an edited text it would be sent back and
  // published in place of the frame.
  expect(editedMarkup(markupToEdit(markup))).not.toContain('点击观看视频')
})

// Paragraph and link lose their tags but keep their words, whereas a picture has none to leave.
// `font-size` isn't among the styles allowed for a title.
test('a title keeps the formatting of its words only, in the size of its place', () => {
  expect(
    cleanTitle(
      '<p style="color:red"><span style="color:red;font-size:900px">要闻</span> <a href="https://a.cn"><img src="https://a.cn/1.jpg">看</a></p>',
    ),
  ).toBe('<span style="color:red">要闻</span> 看')
  expect(plainText('<b>要闻</b> &amp;')).toBe('要闻 &')
})

// Angle brackets around ordinary words are part of a title and must stay. Real tags go, even one
// with a prefix such as `o:p` or one cut off before its end.
test.each([
  ['<Excel入门>', '<Excel入门>'],
  ['学习<Word>', '学习<Word>'],
  ['a<b 且 c>d', 'a<b 且 c>d'],
  ['人数<n', '人数<n'],
  ['<font color=red>要闻</font><br/><o:p></o:p>', '要闻'],
  ['摘要<span style="col', '摘要'],
])('the title %s reads %s', (title, read) => expect(plainText(title)).toBe(read))
