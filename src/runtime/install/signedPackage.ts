/*
 * Checks a zip and hands out its files only if all of it holds. The zip is read twice: first just
 * the manifest and its signature are unpacked, while names and sizes are gathered; the rest
 * follows once signature, version and names have passed. The signature vouches for the manifest,
 * whose digests vouch for each file. Whatever throws on the way ends as 'unreadable'.
 */
import { unzipSync } from 'fflate'
import { fromBase64, toHex } from '../bytes'
import { type Outcome, refused } from '../outcome'
import { versionCode } from './version'

/** Names every other file of the package. The signature covers its bytes. */
export interface Manifest {
  version: string
  files: Record<string, { type: string; digest: string }>
}

export const MANIFEST = 'manifest.json'
export const SIGNATURE = 'manifest.signature'

const MB = 1024 * 1024
/** Limits in bytes, checked before anything is unpacked: a small archive can unpack to gigabytes. */
const MOST = { manifest: 2 * MB, unpacked: 100 * MB }

export interface PackageFile {
  path: string
  type: string
  content: Uint8Array<ArrayBuffer>
}

export type PackageProblem = 'unreadable' | 'unsigned' | 'altered' | 'outdated'

/** Opens a package that is signed with the key and newer than what is installed. Any other is refused. */
export async function openPackage(
  zip: Uint8Array,
  publicKey: string,
  installedCode: number,
): Promise<Outcome<{ versionCode: number; files: PackageFile[] }, PackageProblem>> {
  try {
    const names: string[] = []
    const sizes = { head: 0, all: 0 }
    const head = unzipSync(zip, {
      filter({ name, size, originalSize }) {
        const isHead = name === MANIFEST || name === SIGNATURE
        // The larger size counts: an entry of 5 MB that claims to unpack to 1 MB takes 5 MB.
        const room = Math.max(size, originalSize)
        names.push(name)
        sizes.all += room
        if (isHead) sizes.head += room
        if (sizes.head > MOST.manifest || sizes.all > MOST.unpacked)
          throw new Error('Too large for a package')
        return isHead
      },
    })
    const [manifest, signature] = [head[MANIFEST], head[SIGNATURE]]
    if (!manifest || !signature || !(await signedBy(publicKey, manifest, signature)))
      return refused('unsigned')

    const { version, files } = JSON.parse(new TextDecoder().decode(manifest)) as Manifest
    const code = versionCode(version)
    // Put this way round, the test also refuses `NaN`, which compares false with everything, and
    // the same version again.
    if (!(code > installedCode)) return refused('outdated')
    // `hasOwn` keeps an entry called `constructor` from passing as an inherited property.
    if (names.some((name) => name !== MANIFEST && name !== SIGNATURE && !Object.hasOwn(files, name)))
      return refused('altered')

    const contents = unzipSync(zip)
    const opened: PackageFile[] = []
    for (const [path, { type, digest }] of Object.entries(files)) {
      const content = contents[path]
      // A file that the manifest names but the zip lacks counts as altered, too.
      if (!content || (await digestOf(content)) !== digest) return refused('altered')
      opened.push({ path, type, content })
    }
    return { ok: true, versionCode: code, files: opened }
  } catch {
    return refused('unreadable')
  }
}

async function signedBy(
  publicKey: string,
  bytes: Uint8Array<ArrayBuffer>,
  signature: Uint8Array<ArrayBuffer>,
) {
  // Serves both calls: `importKey` needs the curve, `verify` the hash. The signature must be the
  // 64 raw bytes, not DER.
  const curve = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('spki', fromBase64(publicKey), curve, false, ['verify'])
  return crypto.subtle.verify(curve, key, signature, bytes)
}

const digestOf = async (content: Uint8Array<ArrayBuffer>) =>
  toHex(new Uint8Array(await crypto.subtle.digest('SHA-256', content)))
