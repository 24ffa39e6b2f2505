import purifier from 'dompurify'
import { restoreAddresses } from '@/runtime/forwardedFiles'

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
/** A quote or semicolon could end the value and begin another style. */
const PLAIN_VALUE = /^[\w\s#%.,()/-]+$/
const LINES = /\b(?:underline|overline|line-through)\b/g
const WEB_ADDRESS = /^(?:https?:)?\/\//i

/** The players of other sites. Flash no longer runs anywhere. */
const FRAMES = 'iframe, embed:not([type*="flash"])'
/** The text of the link that takes their place in an article. */
export const FILM = '点击观看视频'

/** Some sites keep a frame's address aside until it comes near. */
const frameAddress = (frame: Element) =>
  ['src', 'data-src']
    .map((name) => frame.getAttribute(name)?.trim() ?? '')
    .find((one) => WEB_ADDRESS.test(one))

/** On an element that an editor has drawn: the key of its original. A text from elsewhere knows none. */
export const KEPT = 'data-kept'
/** Without their content. */
const originals = new Map<string, Element>()

/** Of a line at the text only where it runs: a thick one would cover the text's neighbours. */
function plainValue(name: string, value: string) {
  if (name === 'text-decoration') return value.match(LINES)?.join(' ') ?? ''
  return PLAIN_VALUE.test(value) ? value : ''
}

function cleaner(tags: string[], styles: string[] = [], attributes: string[] = [], { toRead = false } = {}) {
  const own = purifier(window)
  own.setConfig({
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: [...ATTRIBUTES, ...attributes],
    ADD_URI_SAFE_ATTR: [...ATTRIBUTES, ...attributes].filter((name) => !ADDRESSES.includes(name)),
    ALLOWED_URI_REGEXP: WEB_ADDRESS,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
  })
  if (toRead)
    own.addHook('uponSanitizeElement', (node) => {
      const address = node instanceof Element && node.matches(FRAMES) && frameAddress(node)
      if (!address) return
      // It is cleaned next, like all that stands in the text.
      const link = node.ownerDocument.createElement('a')
      link.setAttribute('href', address)
      link.textContent = FILM
      node.after(link)
    })
  own.addHook('uponSanitizeAttribute', (element, attribute) => {
    if (attribute.attrName === KEPT) attribute.keepAttr = originals.has(attribute.attrValue)
    if (attribute.attrName !== 'style' || !(element instanceof HTMLElement)) return
    attribute.attrValue = styles
      .map((name) => [name, plainValue(name, element.style.getPropertyValue(name))] as const)
      .filter(([, value]) => value)
      .map((style) => style.join(':'))
      .join(';')
  })
  own.addHook('afterSanitizeAttributes', (element) => {
    if (toRead && element.tagName === 'IMG') {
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

/** A title or another short text: only the formatting of words, in the size of its place. */
export const cleanTitle = cleaner(INLINE, COLOURS, ['style'])

/**
 * An article's text without the sizes and styles it was made with. Its pictures load as they come near, and links lead
 * to the films of other sites.
 */
export const removeStyle = cleaner([...INLINE, ...BLOCKS, ...PLAYERS], [], [], { toRead: true })

// An editor draws only part of what a published text may hold: an address within the publisher's own site, for
// instance, would lead into the app here. The rest is kept in attributes, and put back before the text is sent.

const DRAWN = [...INLINE, ...BLOCKS, ...PLAYERS]
/** Harmless in a published text, but not drawn here: frames would load other sites, others take on the app's styles. */
const UNDRAWN = [
  ...['abbr', 'address', 'aside', 'big', 'cite', 'details', 'dfn', 'fieldset', 'footer', 'header', 'iframe'],
  ...['ins', 'kbd', 'label', 'legend', 'main', 'nav', 'nobr', 'picture', 'q', 'rp', 'rt', 'ruby', 'samp'],
  ...['strike', 'summary', 'time', 'tt', 'var'],
]

const harmless = purifier(window)
harmless.setConfig({
  ALLOWED_TAGS: [...DRAWN, ...UNDRAWN],
  ADD_ATTR: ['target', 'frameborder', 'allowfullscreen'],
})
export const harmlessMarkup = (markup: string) => harmless.sanitize(markup)

/** A text with its formatting, tables, pictures, players and links to the web; all else is dropped. */
export const cleanMarkup = cleaner(
  DRAWN,
  [...COLOURS, 'text-align', 'text-indent'],
  ['style', 'width', 'height', KEPT],
)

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
  cleanMarkup(
    changeEach(harmlessMarkup(markup), '*', (element) => {
      const { localName, ownerDocument } = element
      const isDrawn = DRAWN.includes(localName)
      const key = String(Math.random())
      originals.set(key, element.cloneNode() as Element)
      // Most frames hold the video of another site: an empty player takes their place.
      const drawn = isDrawn ? element : ownerDocument.createElement(localName === 'iframe' ? 'video' : 'span')
      drawn.setAttribute(KEPT, key)
      return drawn
    }),
  )

export const editedMarkup = (drawn: string) =>
  changeEach(drawn, '*', (element) => {
    const original = originals.get(element.getAttribute(KEPT) ?? '')
    return original ? (original.cloneNode() as Element) : restoreAddresses(element)
  })
