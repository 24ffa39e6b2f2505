import * as aes from '@/core/aes'
import { settings } from './settings'

/** Identity numbers travel enciphered. */
export const encipher = (text: string) => aes.encipher(text, settings.cipher)

/** A text that isn't enciphered comes back as it is. */
export const decipher = (text: string) => aes.decipher(text, settings.cipher)
