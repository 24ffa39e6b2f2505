// Makes the signed package that installed apps update themselves with:
//   npx tsx scripts/package.ts <build folder> <private key, PEM> <package>
import { createHash, sign } from 'node:crypto'
import { readFileSync, readdirSync, writeFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { zipSync } from 'fflate'
import { MANIFEST, type Manifest, SIGNATURE } from '../src/runtime/install/signedPackage'
import { ONLINE_ONLY } from './offline'

export type Files = Record<string, Uint8Array>

/** Read from the server at every start, never from a package. */
const OF_THE_DEPLOYMENT = ['settings.json', 'package-worker.js', 'files.json']

/**
 * Files with other endings are listed as application/octet-stream.
 */
const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.mp3': 'audio/mpeg',
  '.pdf': 'application/pdf',
}

export function readBuild(folder: string): Files {
  // Makes the paths relative to the folder, with forward slashes on Windows too:
  // dist/assets/app.js in dist becomes assets/app.js. Joining the folder with a slash gives the
  // right length to cut, whether or not it was written with one at its end.
  const paths = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name).slice(join(folder, '/').length).replaceAll('\\', '/'))
  return Object.fromEntries(
    paths
      .filter((path) => !OF_THE_DEPLOYMENT.includes(path) && !ONLINE_ONLY.test(path))
      .map((path) => [path, new Uint8Array(readFileSync(join(folder, path)))]),
  )
}

/**
 * Reads the version from the start page's meta tag. Without the page or the tag it is empty, and
 * openPackage refuses such a package as outdated.
 */
export const versionOf = (build: Files) =>
  /name="version" content="([\d.]+)"/.exec(Buffer.from(build['index.html'] ?? []).toString())?.[1] ?? ''

/**
 * Signs only the manifest, but that lists the digest of each file, so a changed, added or missing
 * file no longer fits it.
 */
export function signPackage(build: Files, privateKey: string) {
  const files: Manifest['files'] = {}
  for (const [path, content] of Object.entries(build)) {
    const digest = createHash('sha256').update(content).digest('hex')
    files[path] = { type: TYPES[extname(path)] ?? 'application/octet-stream', digest }
  }
  // The same bytes are signed and packed; writing the JSON a second time could break the
  // signature.
  const manifest = Buffer.from(JSON.stringify({ version: versionOf(build), files } satisfies Manifest))
  // Gives the two numbers of the signature side by side, as Web Crypto uses them, and not in
  // Node's default DER form.
  const signature = sign('sha256', manifest, { key: privateKey, dsaEncoding: 'ieee-p1363' })
  return zipSync({ ...build, [MANIFEST]: manifest, [SIGNATURE]: signature })
}

// Runs only when started as a script, so that the test can import signPackage.
if (process.argv[1] === fileURLToPath(import.meta.url)) {
  const [build, key, target] = process.argv.slice(2)
  if (!build || !key || !target) throw new Error('Give the build folder, the private key and the package')
  writeFileSync(target, signPackage(readBuild(build), readFileSync(key, 'utf8')))
}
