import { existsSync, readFileSync } from 'node:fs'
import { unzipSync, zipSync } from 'fflate'
import { versionCode } from '@/runtime/install/version'
import { type Files, readBuild, signPackage, versionOf } from '../../scripts/package'
import { Refusal, Sent, type Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { found } from '../frame/rows'

/** The folder of the served build. For the development server it is that of the last build. */
const builtApp = () => process.env.SANDBOX_BUILD ?? 'dist'

const withPage = (files: Files, change: (page: string) => string): Files => ({
  ...files,
  'index.html': Buffer.from(change(Buffer.from(files['index.html'] ?? []).toString())),
})
const withoutScripts = (files: Files, instead = '') =>
  withPage(files, (page) =>
    page.replace(/<script type="module".*?<\/script>/g, '').replace('</head>', `${instead}</head>`),
  )

/** The built app with its version number raised by one. */
function nextVersion() {
  if (!existsSync(builtApp())) throw new Refusal('Nothing is built yet: npm run build', 404)
  const build = readBuild(builtApp())
  const version = versionOf(build)
  const next = version.replace(/\d+$/, (last) => String(Number(last) + 1))
  return withPage(build, (page) => page.replace(`content="${version}"`, `content="${next}"`))
}

const sign = (files: Files) =>
  signPackage(files, readFileSync('sandbox/app-api/sandbox-signing-key.pem', 'utf8'))

const packages: Record<string, () => Uint8Array> = {
  good: () => sign(nextVersion()),
  /** Changed after it was signed. */
  altered: () => zipSync(withoutScripts(unzipSync(sign(nextVersion())))),
  /** Larger than the app accepts. */
  huge: () => new Uint8Array(51 * 1024 * 1024),
  /** Signed, but it never starts. */
  blank: () => sign(withoutScripts(nextVersion())),
  /** Signed, but its code fails. */
  broken() {
    const files = withoutScripts(nextVersion(), '<script type="module" src="/broken.js"></script>')
    return sign({ ...files, 'broken.js': Buffer.from('startApp()') })
  },
}

/** Packages made so far, by kind and build. Making one takes seconds, in which the sandbox can't answer. */
const made = new Map<string, Uint8Array>()

export const routes: Routes = {
  /** There is only an update if one was asked for when the world was made. */
  'api/v1/app/checkUpdate': ({ base, world: { wishes } }) =>
    backend(
      wishes.update
        ? {
            versionCode: versionCode(versionOf(nextVersion())),
            description: '学习专题上新，文章阅读更流畅',
            downloadUrl: `${base}/app-api/packages/${wishes.update}.zip`,
          }
        : null,
    ),
  'packages/:kind.zip': ({ params }) => {
    const make = found(packages[params.kind ?? ''], 'No such package')
    const key = params.kind + readFileSync(`${builtApp()}/index.html`, 'utf8')
    if (!made.has(key)) made.set(key, make())
    return new Sent('application/zip', made.get(key)!)
  },
}
