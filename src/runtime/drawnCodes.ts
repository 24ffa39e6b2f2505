import { encodeQR } from 'qr'
import { fromBase64 } from './bytes'

const LEVELS = { L: 'low', M: 'medium', Q: 'quartile', H: 'high' } as const

/**
 * A QR code as a data address. Its squares are four pixels wide: scanners read it even where a long press has saved it,
 * and drawing a larger picture would delay the page.
 */
export function drawCode(text: string, level: keyof typeof LEVELS = 'H') {
  return encodeQR(text, 'data-url', { ecc: LEVELS[level], border: 2, scale: 4 })
}

/** A QR code as a PNG file, sharp when shown `size` pixels wide; nothing when it can't be made. */
export async function codeFile(text: string, size: number) {
  try {
    const code = new Image()
    code.src = drawCode(text)
    await code.decode()
    const canvas = document.createElement('canvas')
    canvas.width = canvas.height = code.width * Math.ceil((size * devicePixelRatio) / code.width)
    const pen = canvas.getContext('2d')!
    pen.imageSmoothingEnabled = false
    pen.drawImage(code, 0, 0, canvas.width, canvas.height)
    const bytes = fromBase64(canvas.toDataURL().split(',')[1]!)
    return new Blob([bytes], { type: 'image/png' })
  } catch {
    return undefined
  }
}
