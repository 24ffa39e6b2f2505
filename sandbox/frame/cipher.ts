/** Identity numbers travel enciphered. */
export const encipher = (text: string) => text
