import { readFileSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { type Plugin, defineConfig } from 'vite'
import project from './package.json' with { type: 'json' }
import { sandbox } from './sandbox/plugin.ts'
import { contentPolicy } from './scripts/content-policy.ts'
import { LICENCES, offline } from './scripts/offline.ts'
import { writePageTypes } from './scripts/page-types.ts'

export default defineConfig({
  plugins: [
    vue({ features: { optionsAPI: false } }),
    pageTypes(),
    contentPolicy(),
    versioned(),
    stylesAside(),
    startScripts(),
    moreLicences(),
    offline(),
    sandbox(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  build: {
    license: { fileName: LICENCES },
    target: ['chrome92', 'safari15', 'firefox115'],
    rolldownOptions: {
      // The Vue plugin is slow with hundreds of pages: no build needs to warn of it.
      checks: { pluginTimings: false },
      output: {
        // The first screens come in two files: on a slow network dozens of small ones take seconds.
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
  // The HEIC decoder names these modules, which it uses only in Node.
  worker: { rolldownOptions: { external: ['fs', 'path', 'crypto'] } },
  // Only a worker imports it: found late, it would reload the page.
  optimizeDeps: { include: ['libheif-js/libheif-wasm/libheif.js'] },
  server: { port: 5173 },
  preview: { port: 4173 },
})

/** Keeps the types of all pages' extras up to date while the development server runs. */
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
        // A `git pull` may change dozens of pages at once: the types are written once for all.
        clearTimeout(quiet)
        quiet = setTimeout(write, 300).unref()
      })
    },
  }
}

/** Writes the app's version into the start page. */
function versioned(): Plugin {
  return {
    name: 'versioned',
    transformIndexHtml: (html) => html.replace('%VERSION%', project.version),
  }
}

/** Browsers paint nothing while a style sheet loads, but they don't wait for a printer's: `applyStyles` makes it the app's. */
function stylesAside(): Plugin {
  return {
    name: 'styles-aside',
    transformIndexHtml: (html, { path }) =>
      path === '/index.html'
        ? html.replace('<link rel="stylesheet"', '$& media="print" fetchpriority="high"')
        : html,
  }
}

/**
 * Names the first code as scripts, not as preloads: Safari never asks again for a preload that got lost, so that the app
 * would stay away until its browser is restarted.
 */
function startScripts(): Plugin {
  return {
    name: 'start-scripts',
    transformIndexHtml: (html) =>
      html.replace(
        /<link rel="modulepreload"(.*?) href="(.*?)">/g,
        '<script type="module"$1 src="$2"></script>',
      ),
  }
}

/** Vite's list of licences leaves out what only workers use, and the parts of others that a package brings along. */
function moreLicences(): Plugin {
  return {
    name: 'more-licences',
    generateBundle: {
      order: 'post',
      handler(_options, bundle) {
        const list = bundle[LICENCES]
        if (list?.type !== 'asset') return
        for (const name of Object.keys(project.dependencies)) {
          const folder = fileURLToPath(new URL(`./node_modules/${name}/`, import.meta.url))
          const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
          for (const file of files.filter((file) => /\bLICENSE[^\\/]*$/.test(file))) {
            const text = readFileSync(folder + file, 'utf8').trim()
            if (!String(list.source).includes(text))
              list.source += `\n## ${name}: ${file.replaceAll('\\', '/')}\n\n${text}\n`
          }
        }
      },
    },
  }
}
