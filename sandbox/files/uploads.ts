import { Sent, type Routes } from '../frame/call'
import { useUploads } from '../frame/uploads'

export const routes: Routes = {
  '/uploads/:name': ({ world, params }) => {
    const file = useUploads(world).get(params.name ?? '')
    if (!file) return new Sent('text/plain', 'No such file', 404)
    // Pages and SVGs aren't served as such: their scripts would run on the app's origin.
    const harmless = /^(image\/(?!svg)|audio\/|video\/|application\/pdf)/.test(file.type)
    return new Sent(harmless ? file.type : 'application/octet-stream', file.bytes)
  },
}
