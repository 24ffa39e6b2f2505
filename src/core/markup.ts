import purifier from 'dompurify'

// Markup from outside is cleaned here before it is drawn.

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
const PLAYERS = ['video', 'audio', 'source']
// No class and no id: with them a text could look like a part of the app, such as a dialog.
const ATTRIBUTES = ['color', 'align', 'alt', 'title', 'colspan', 'rowspan', 'start', 'href', 'src', 'poster']
const ADDRESSES = ['href', 'src', 'poster']
/** Styles that only colour and set text. Others could move it out of its window. */
const COLOURS = ['color', 'background-color', 'font-weight', 'font-style', 'text-decoration']
const SIZES = ['font-size', 'text-align', 'text-indent']
/** A quote or semicolon could end the value and begin another style. */
const PLAIN_VALUE = /^[\w\s#%.,()/-]+$/
const WEB_ADDRESS = /^(?:https?:)?\/\//i

function cleaner(tags: string[], styles: string[] = [], attributes: string[] = [], { lazy = false } = {}) {
  const own = purifier(window)
  own.setConfig({
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: [...ATTRIBUTES, ...attributes],
    ADD_URI_SAFE_ATTR: [...ATTRIBUTES, ...attributes].filter((name) => !ADDRESSES.includes(name)),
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
  own.addHook('afterSanitizeAttributes', (element) => {
    if (lazy && element.tagName === 'IMG') {
      element.setAttribute('loading', 'lazy')
      // A picture whose address was removed then shows the same sign as one that can't be fetched.
      if (!element.hasAttribute('src')) element.setAttribute('src', '')
    }
    // Nothing plays by itself, so the user must be able to start it.
    if (element instanceof HTMLMediaElement)
      for (const name of ['controls', 'playsinline']) element.setAttribute(name, '')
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
export const removeStyle = cleaner([...INLINE, ...BLOCKS, ...PLAYERS], [], [], { lazy: true })

// An editor draws only part of what a published text may hold: an address within the publisher's own site, for
// instance, would lead into the app here. The rest is kept in attributes, and put back before the text is sent.

const DRAWN = [...INLINE, ...BLOCKS, ...PLAYERS]
/** Harmless in a published text, but not drawn here: frames would load other sites, others take on the app's styles. */
const UNDRAWN = [
  ...['abbr', 'address', 'aside', 'big', 'cite', 'details', 'dfn', 'fieldset', 'footer', 'header', 'iframe'],
  ...['ins', 'kbd', 'label', 'legend', 'main', 'nav', 'nobr', 'picture', 'q', 'rp', 'rt', 'ruby', 'samp'],
  ...['strike', 'summary', 'time', 'tt', 'var'],
]
/** The attribute that keeps a drawn element's original name and attributes. */
const KEPT = 'data-kept'

const harmless = purifier(window)
harmless.setConfig({
  ALLOWED_TAGS: [...DRAWN, ...UNDRAWN],
  ADD_ATTR: ['target', 'frameborder', 'allowfullscreen'],
  FORBID_ATTR: [KEPT],
})
export const harmlessMarkup = (markup: string) => harmless.sanitize(markup)

const cleanWithKept = cleaner(DRAWN, [...COLOURS, ...SIZES], ['style', 'width', 'height', KEPT])

/** Changes elements of a text. It is parsed in a template, where nothing loads or runs. */
function changeEach(markup: string, selector: string, change: (element: Element) => Element) {
  const holder = document.createElement('template')
  holder.innerHTML = markup
  for (const element of holder.content.querySelectorAll(selector)) {
    const changed = change(element)
    if (changed === element) continue
    // The content of a frame is plain text: elsewhere it would be read as markup.
    if (![element, changed].some(({ localName }) => localName === 'iframe'))
      changed.append(...element.childNodes)
    element.replaceWith(changed)
  }
  return holder.innerHTML
}

/** A text as an editor draws it. `editedMarkup` puts back what isn't drawn. */
export const markupToEdit = (markup: string) =>
  cleanWithKept(
    changeEach(harmlessMarkup(markup), '*', (element) => {
      const { localName, attributes, ownerDocument } = element
      const isDrawn = DRAWN.includes(localName)
      const kept = [localName, ...Array.from(attributes, ({ name, value }) => [name, value])]
      // Most frames hold the video of another site: an empty player takes their place.
      const drawn = isDrawn ? element : ownerDocument.createElement(localName === 'iframe' ? 'video' : 'span')
      drawn.setAttribute(KEPT, encodeURI(JSON.stringify(kept)))
      return drawn
    }),
  )

export const editedMarkup = (drawn: string) =>
  changeEach(drawn, `[${KEPT}]`, (element) => {
    const kept = JSON.parse(decodeURI(element.getAttribute(KEPT)!)) as [string, ...[string, string][]]
    const [name, ...attributes] = kept
    const own = element.ownerDocument.createElement(name)
    for (const attribute of attributes) own.setAttribute(...attribute)
    return own
  })
