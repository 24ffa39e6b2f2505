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

/** The step that a stored size such as "1.3em" belongs to; 0 when it can't be read. */
export function updateChecked(sizeText = '') {
  const size = parseFloat(sizeText)
  if (Number.isNaN(size)) return 0
  if (size < 1) return -1
  // Rounded first: a stored 1.3000000000000003 must not count as the next step.
  return Math.ceil(Math.round((size - oldSize) * 1000) / (varible * 1000))
}

export const chosenStep = () => updateChecked(cache.get<string>(KEY))

const sizeOfStep = (step: number) => (oldSize + varible * step).toFixed(1)

export function chooseStep(step: number) {
  cache.set(KEY, `${sizeOfStep(step)}em`)
}

export const styleOfStep = (step: number) => ({ fontSize: `${sizeOfStep(step)}em` })

export const articleStyle = () => styleOfStep(chosenStep())
