/*
 * Tests signPackage and openPackage against each other. A well-signed newer package must open with
 * its files and types, and a table of damaged, unsigned or old ones must be refused, each with its
 * own reason. The damaged ones are made from one good package, so that each differs from it in a
 * single point.
 */
import { generateKeyPairSync } from 'node:crypto'
import { unzipSync, zipSync } from 'fflate'
import { expect, test } from 'vitest'
import { openPackage } from '@/runtime/install/signedPackage'
import { type Files, signPackage } from './package'

const makeKeys = () =>
  generateKeyPairSync('ec', {
    namedCurve: 'P-256',
    privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
    publicKeyEncoding: { type: 'spki', format: 'der' },
  })
/**
 * Made anew for each run: the private key signs, the public one is given to openPackage.
 */
const { privateKey, publicKey } = makeKeys()

const build = (version = '1.0.15'): Files => ({
  'index.html': Buffer.from(`<meta name="version" content="${version}" />`),
  'assets/app.js': Buffer.from('start()'),
})
const good = signPackage(build(), privateKey)
/**
 * Files of the same name are replaced and others added, while the signature stays the old one.
 */
const change = (files: Files) => zipSync({ ...unzipSync(good), ...files })
const without = (path: string) => {
  // Drops one entry and zips the rest without signing again.
  const { [path]: _, ...rest } = unzipSync(good)
  return zipSync(rest)
}

/**
 * The installed version is 1.0.14, written as 1000014, so the default build 1.0.15 counts as
 * 1000015 and is newer.
 */
const open = (zip: Uint8Array) => openPackage(zip, publicKey.toString('base64'), 1000014)

test('a newer package of the key opens with every file and its type', async () => {
  expect(await open(good)).toMatchObject({
    ok: true,
    versionCode: 1000015,
    files: [
      { path: 'index.html', type: 'text/html; charset=utf-8' },
      { path: 'assets/app.js', type: 'text/javascript' },
    ],
  })
})

/** The package, with the size that its directory gives for a file once it is unpacked. */
function swollen(path: string, size: number) {
  const zip = Buffer.from(good)
  // The directory is at the end of a zip, so the last occurrence of the path is the one in it.
  // There the name starts at byte 46 of its entry and the unpacked size at byte 24, which is 22
  // bytes earlier.
  zip.writeUInt32LE(size, zip.lastIndexOf(path) - 22)
  return zip
}

test.each([
  ['a list of files of 2 GB', swollen('manifest.json', 2e9), 'unreadable'],
  ['a file of 2 GB under a true signature', swollen('assets/app.js', 2e9), 'unreadable'],
  ['a changed file', change({ 'assets/app.js': Buffer.from('steal()') }), 'altered'],
  ['a file more', change({ 'assets/more.js': Buffer.from('steal()') }), 'altered'],
  ['a file less', without('assets/app.js'), 'altered'],
  [
    'a changed list of files',
    change({ 'manifest.json': Buffer.from('{"version":"9.0.0","files":{}}') }),
    'unsigned',
  ],
  ['no signature', without('manifest.signature'), 'unsigned'],
  ['the signature of another key', signPackage(build(), makeKeys().privateKey), 'unsigned'],
  ['the installed version', signPackage(build('1.0.14'), privateKey), 'outdated'],
  ['no version', signPackage({ 'index.html': Buffer.from('') }, privateKey), 'outdated'],
  ['something else than a package', Buffer.from('<html>Not found</html>'), 'unreadable'],
])('a package with %s is refused', async (_, zip, reason) => {
  expect(await open(zip)).toEqual({ ok: false, reason })
})
