import { getSystemUrlEntityList } from './records'

/** The addresses of the platform's ready-made posters; none when the user's record names no file server. */
export function templateAddresses(names: readonly string[]) {
  const base = getSystemUrlEntityList()?.gudomgrurl
  return base ? names.map((name) => `${base}${templatePath(name)}`) : []
}

export const templatePath = (name: string) => `/uploads/template/${name}.png`

/** What follows the host: pages show a poster's address, requests carry its path. */
export const posterPath = (address: string) => address.slice(Math.max(0, address.indexOf('/', 10)))
