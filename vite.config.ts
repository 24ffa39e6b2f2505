import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { type Plugin, defineConfig, transformWithOxc } from 'vite'
import project from './package.json' with { type: 'json' }
import { sandbox } from './sandbox/plugin.ts'
import { contentPolicy } from './scripts/content-policy.ts'
import { writePageTypes } from './scripts/page-types.ts'

export default defineConfig({
  plugins: [
    vue({ features: { optionsAPI: false } }),
    pageTypes(),
    contentPolicy(),
    versioned(),
    packageWorker(),
    sandbox(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    rolldownOptions: {
      output: {
        // What everybody waits for comes in two files: on a slow network dozens of small ones take seconds.
        codeSplitting: {
          groups: [
            { name: 'launch', test: /\/src\/(main\.ts|pages\/entry\.vue)$/, priority: 2 },
            {
              name: 'main',
              test: /\/src\/pages\/(index|index_nav|home\/home_index|home\/home_first_page)\.vue$/,
            },
          ],
        },
      },
    },
  },
  server: { port: 5173 },
  preview: { port: 4173 },
})

/** While pages are being written, `open` learns of them at once. */
function pageTypes(): Plugin {
  return {
    name: 'page-types',
    apply: 'serve',
    configureServer({ watcher, config }) {
      const write = () => {
        try {
          writePageTypes()
        } catch (problem) {
          config.logger.warn(String(problem))
        }
      }
      let quiet: NodeJS.Timeout | undefined
      watcher.on('all', (_event, file) => {
        if (!/[\\/]src[\\/]pages[\\/].*\.vue$/.test(file)) return
        // A pull brings dozens of files at once.
        clearTimeout(quiet)
        quiet = setTimeout(write, 300).unref()
      })
    },
  }
}

/** The start page tells which version it starts. */
function versioned(): Plugin {
  return {
    name: 'versioned',
    transformIndexHtml: (html) => html.replace('%VERSION%', project.version),
  }
}

/** The worker that serves installed packages is a file of its own at the root: from there it may serve the whole app. */
function packageWorker(): Plugin {
  const source = fileURLToPath(new URL('./src/runtime/install/packageWorker.ts', import.meta.url))
  const code = async () => (await transformWithOxc(readFileSync(source, 'utf8'), source)).code
  return {
    name: 'package-worker',
    configureServer({ middlewares }) {
      middlewares.use('/package-worker.js', (_req, res, next) => {
        res.setHeader('Content-Type', 'text/javascript')
        code().then((text) => res.end(text), next)
      })
    },
    async generateBundle() {
      this.emitFile({ type: 'asset', fileName: 'package-worker.js', source: await code() })
    },
  }
}
