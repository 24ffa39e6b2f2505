import type { IncomingMessage, ServerResponse } from 'node:http'
import { resolve } from 'node:path'
import { runnerImport, type Plugin } from 'vite'
import type { World } from './frame/world'

type Server = typeof import('./frame/server')
type Next = (error?: unknown) => void

// The platform's services write and read China's time, wherever they are played.
process.env.TZ = 'Asia/Shanghai'

const ENTRY = '/sandbox/frame/server.ts'

/** Serves the stand-in of the platform's services under `/sandbox`, on the app's own origin. */
export function sandbox(): Plugin {
  // Kept here, because the modules of the sandbox are loaded again after an edit.
  const worlds = new Map<string, World>()
  const middleware =
    (load: () => Promise<Server>) => (req: IncomingMessage, res: ServerResponse, next: Next) => {
      load()
        .then((server) => server.handle(req, res, next, worlds))
        .catch(next)
    }
  return {
    name: 'sandbox',
    configureServer(server) {
      server.middlewares.use(middleware(async () => (await server.ssrLoadModule(ENTRY)) as Server))
    },
    configurePreviewServer({ config, middlewares }) {
      process.env.SANDBOX_BUILD = resolve(config.root, config.build.outDir)
      let server: Promise<Server> | undefined
      const load = async () => {
        const alias = { '@': resolve(config.root, 'src') }
        return (
          await runnerImport<Server>(resolve(config.root, `.${ENTRY}`), {
            root: config.root,
            resolve: { alias },
          })
        ).module
      }
      middlewares.use(middleware(() => (server ??= load())))
    },
  }
}
