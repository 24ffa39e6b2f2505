import { createHash } from 'node:crypto'
import { readFileSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { type Plugin, type Rolldown, transformWithOxc } from 'vite'

const WORKER = fileURLToPath(new URL('../src/runtime/install/packageWorker.ts', import.meta.url))
const workerCode = async () => (await transformWithOxc(readFileSync(WORKER, 'utf8'), WORKER)).code

/** The pages that are copied first: those that lead to the main screen, the electronic ID and sign-out. */
const FIRST =
  /\/src\/(?:allPages\.ts|pages\/(?:[^/]+|home\/home_(?:index|first_page)|owner\/(?:owner_index|owner_setting|lddy_or_code))\.vue)$/

/** The licences of all packages that the build contains. */
export const LICENCES = 'licences.txt'

/** No phone needs the licences, and few the large decoder for HEIC photos: these are always asked of the server. */
export const ONLINE_ONLY = /^(?:licences\.txt|assets\/libheif-.*\.wasm)$/

/**
 * Adds the service worker that keeps the app on the phone. Its file lies at the root, since a worker may only serve what
 * lies below it. `files.json` lists the build's files for it, with a digest of each.
 */
export function offline(): Plugin {
  return {
    name: 'offline',
    configureServer({ middlewares }) {
      middlewares.use('/package-worker.js', (_req, res, next) => {
        res.setHeader('Content-Type', 'text/javascript')
        workerCode().then((text) => res.end(text), next)
      })
    },
    generateBundle: {
      order: 'post',
      async handler(_options, bundle) {
        const list = listFiles(bundle, this.environment.config.publicDir)
        this.emitFile({ type: 'asset', fileName: 'files.json', source: JSON.stringify(list) })
        nameDigests(bundle)
        this.emitFile({ type: 'asset', fileName: 'package-worker.js', source: await workerCode() })
      },
    },
  }
}

/** The start page tells the digests of the files it names: the service worker takes the page only with all of them. */
function nameDigests(bundle: Rolldown.OutputBundle) {
  const page = bundle['index.html']
  if (page?.type === 'asset')
    page.source = String(page.source).replace(
      /"\/(assets\/[^"]+)"/g,
      (named, name: string) => `${named} data-digest="${digestOf(bundle[name])}"`,
    )
}

function listFiles(bundle: Rolldown.OutputBundle, publicDir: string) {
  const first = new Set<string>()
  for (const [name, file] of Object.entries(bundle))
    if (file.type === 'chunk' && (file.isEntry || file.moduleIds.some((id) => FIRST.test(id))))
      first.add(name)
  // The loop also reaches the names that are added to the set while it runs.
  for (const name of first) {
    const file = bundle[name]
    if (file?.type !== 'chunk') continue
    const { importedCss = [], importedAssets = [] } = file.viteMetadata ?? {}
    for (const needed of [...file.imports, ...importedCss, ...importedAssets]) first.add(needed)
  }
  const isCode = (name: string) => Number(/\.(?:js|css)$/.test(name))
  const given = readdirSync(publicDir, { recursive: true, encoding: 'utf8' })
    .map((name) => name.replaceAll('\\', '/'))
    .filter((name) => /\.\w+$/.test(name) && name !== 'settings.json')
  const rest = [...Object.keys(bundle), ...given]
    .filter((name) => !first.has(name) && !name.endsWith('.html') && !ONLINE_ONLY.test(name))
    .sort((one, other) => isCode(other) - isCode(one))

  const withDigests = (names: Iterable<string>) =>
    Object.fromEntries(Array.from(names, (name) => [`/${name}`, digestOf(bundle[name])]))
  const files = { first: withDigests(first), rest: withDigests(rest) }
  const id = createHash('sha256').update(JSON.stringify(files))
  for (const name of given) id.update(readFileSync(`${publicDir}/${name}`))
  return { id: id.digest('hex').slice(0, 16), ...files }
}

/**
 * The beginning of a file's digest. It only has to tell the file from a server's error page. Files that the build merely
 * copies have none, because a deployment may replace them.
 */
const digestOf = (file?: Rolldown.OutputBundle[string]) =>
  file
    ? createHash('sha256')
        .update(file.type === 'chunk' ? file.code : file.source)
        .digest('base64')
        .slice(0, 12)
    : ''
