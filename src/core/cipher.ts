// The cipher of identity numbers and device records. It brings a library along: import it only where it's used.

import { decipher, encipher } from './aes'
import { settings } from './settings'

export const encryptByAES = (text: string) => encipher(text, settings().cipher)

export const decryptByAES = (text: string) => decipher(text, settings().cipher)
