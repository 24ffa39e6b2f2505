import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { type Connect, type Plugin, defineConfig } from 'vite'
import { sandbox } from './sandbox/plugin.ts'
import { writePageTypes } from './scripts/page-types.ts'

export default defineConfig({
  plugins: [vue(), pageTypes(), unframed(), sandbox()],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  server: { port: 5173 },
  preview: { port: 4173 },
})

/** While pages are being written, `open` learns of them at once. */
function pageTypes(): Plugin {
  return {
    name: 'page-types',
    apply: 'serve',
    configureServer({ watcher, config }) {
      watcher.on('all', (_event, file) => {
        if (!/[\\/]src[\\/]pages[\\/].*\.vue$/.test(file)) return
        try {
          writePageTypes()
        } catch (problem) {
          config.logger.warn(String(problem))
        }
      })
    },
  }
}

/** Nobody may frame the app. Sites of the sandbox play outside sites, which the app does frame. */
function unframed(): Plugin {
  const deny: Connect.NextHandleFunction = (req, res, next) => {
    if (!req.url?.startsWith('/sandbox/')) res.setHeader('X-Frame-Options', 'DENY')
    next()
  }
  return {
    name: 'unframed',
    configureServer: ({ middlewares }) => void middlewares.use(deny),
    configurePreviewServer: ({ middlewares }) => void middlewares.use(deny),
  }
}
