import { cache } from '@/runtime/stores'

// The reading size of articles, chosen on any article or in the settings.

export const FONT_STEPS = [
  { step: 2, label: '特大号字' },
  { step: 1, label: '大号字' },
  { step: 0, label: '中号字' },
  { step: -1, label: '小号字' },
] as const

const KEY = 'fontSize'
const oldSize = 1.1
const varible = 0.2

/** The step of a stored size such as "1.3em"; the middle one when nothing usable is stored. */
export function updateChecked(sizeText = '') {
  const size = parseFloat(sizeText)
  if (Number.isNaN(size)) return 0
  if (size < 1) return -1
  // In thousandths: the stored number may carry the last digits of binary arithmetic.
  return Math.ceil(Math.round((size - oldSize) * 1000) / (varible * 1000))
}

export const chosenStep = () => updateChecked(cache.get<string>(KEY))

const sizeOfStep = (step: number) => (oldSize + varible * step).toFixed(1)

export function chooseStep(step: number) {
  cache.set(KEY, `${sizeOfStep(step)}em`)
}

/** The style of an article's text in a size. Its lines keep the theme's distance in all of them. */
export const styleOfStep = (step: number) => ({ fontSize: `${sizeOfStep(step)}em` })

export const articleStyle = () => styleOfStep(chosenStep())
