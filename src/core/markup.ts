import purifier from 'dompurify'

// Everything that comes from outside as markup passes here before it is drawn.

const INLINE = [
  'b',
  'strong',
  'i',
  'em',
  'u',
  's',
  'del',
  'sub',
  'sup',
  'small',
  'mark',
  'span',
  'font',
  'br',
]
const BLOCKS = [
  ...[
    'p',
    'div',
    'section',
    'article',
    'h1',
    'h2',
    'h3',
    'h4',
    'h5',
    'h6',
    'blockquote',
    'pre',
    'code',
    'hr',
  ],
  ...['ul', 'ol', 'li', 'dl', 'dt', 'dd', 'figure', 'figcaption', 'center', 'a', 'img'],
  ...['table', 'caption', 'colgroup', 'col', 'thead', 'tbody', 'tfoot', 'tr', 'th', 'td'],
]
// No class and no id: they could borrow the app's own styles, as those of a dialog.
const ATTRIBUTES = ['color', 'align', 'alt', 'title', 'colspan', 'rowspan', 'start', 'href', 'src']
/** Styles that only colour and set text. Others could move it out of its window. */
const COLOURS = ['color', 'background-color', 'font-weight', 'font-style', 'text-decoration']
const SIZES = ['font-size', 'text-align', 'text-indent']
/** With quotes and semicolons a value could end early, and begin a style of another name. */
const PLAIN_VALUE = /^[\w\s#%.,()/-]+$/
const WEB_ADDRESS = /^(?:https?:)?\/\//i

function cleaner(tags: string[], styles: string[] = [], attributes: string[] = [], { lazy = false } = {}) {
  const own = purifier(window)
  own.setConfig({
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: [...ATTRIBUTES, ...attributes],
    ADD_URI_SAFE_ATTR: [...ATTRIBUTES, ...attributes].filter((name) => name !== 'href' && name !== 'src'),
    ALLOWED_URI_REGEXP: WEB_ADDRESS,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
  own.addHook('uponSanitizeAttribute', (element, attribute) => {
    if (attribute.attrName !== 'style' || !(element instanceof HTMLElement)) return
    attribute.attrValue = styles
      .map((name) => [name, element.style.getPropertyValue(name)] as const)
      .filter(([, value]) => PLAIN_VALUE.test(value))
      .map((style) => style.join(':'))
      .join(';')
  })
  if (lazy)
    own.addHook('afterSanitizeAttributes', (element) => {
      if (element.tagName === 'IMG') element.setAttribute('loading', 'lazy')
    })
  return (markup: string) => own.sanitize(markup)
}

/** A text of the services with its formatting, tables, pictures and links to the web; all else is dropped. */
export const cleanMarkup = cleaner(
  [...INLINE, ...BLOCKS],
  [...COLOURS, ...SIZES],
  ['style', 'width', 'height'],
)

/** A title or another short text: only the formatting of words, in the size of its place. */
export const cleanTitle = cleaner(INLINE, COLOURS, ['style'])

/** An article's text without the sizes and styles it was made with. Its pictures load as they come near. */
export const removeStyle = cleaner([...INLINE, ...BLOCKS], [], [], { lazy: true })
