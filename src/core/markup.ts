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
const PLAIN_ATTRIBUTES = [
  ...['style', 'color', 'align', 'width', 'height', 'alt', 'title'],
  ...['colspan', 'rowspan', 'start'],
]
/** Styles that only colour and set text. Others could move it out of its window. */
const STYLES = [
  ...['color', 'background-color', 'font-size', 'font-weight', 'font-style'],
  ...['text-align', 'text-decoration', 'text-indent'],
]
const WEB_ADDRESS = /^(?:https?:)?\/\//i

purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  if (attribute.attrName !== 'style' || !(element instanceof HTMLElement)) return
  attribute.attrValue = STYLES.flatMap((name) => {
    const value = element.style.getPropertyValue(name)
    return value ? `${name}:${value}` : []
  }).join(';')
})

const clean = (markup: string, tags: string[], without: string[] = []) =>
  purifier.sanitize(markup, {
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: [...PLAIN_ATTRIBUTES, 'href', 'src'],
    ADD_URI_SAFE_ATTR: PLAIN_ATTRIBUTES,
    ALLOWED_URI_REGEXP: WEB_ADDRESS,
    FORBID_ATTR: without,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })

/** A text of the services with its formatting, tables, pictures and links to the web; all else is dropped. */
export const cleanMarkup = (markup: string) => clean(markup, [...INLINE, ...BLOCKS])

/** A title or another short text: only the formatting of words. */
export const cleanTitle = (markup: string) => clean(markup, INLINE)

/** An article's text without the sizes and styles it was made with. */
export const removeStyle = (markup: string) =>
  clean(markup, [...INLINE, ...BLOCKS], ['style', 'width', 'height'])
