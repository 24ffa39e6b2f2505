import { readFile } from 'node:fs/promises'
import { Sent, type Routes } from '../frame/call'

export const routes: Routes = {
  '/pictures/:name': async ({ params }) => {
    const bytes = await readFile(`sandbox/pictures/${params.name}`).catch(() => undefined)
    return bytes ? new Sent('image/jpeg', bytes) : new Sent('text/plain', 'No such picture', 404)
  },
}
