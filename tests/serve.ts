import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, preview } from 'vite'

/** Builds the app into a folder of its own and serves it with its sandbox on a free port, so that runs don't meet. */
export default async function serve() {
  const outDir = process.env.JOURNEYS_BUILD || (await mkdtemp(join(tmpdir(), 'journeys-')))
  const settings = { build: { outDir, emptyOutDir: true }, logLevel: 'warn' } as const
  if (!process.env.JOURNEYS_BUILD) await build(settings)
  // Not "localhost": on some machines a name server is asked for it, which can take seconds.
  const host = '127.0.0.1'
  const server = await preview({ ...settings, preview: { host, port: 20_000 + (process.pid % 20_000) } })
  // Sends files uncompressed: each journey loads the app anew, and compressing it each time takes longer.
  server.httpServer.prependListener('request', ({ headers }) => delete headers['accept-encoding'])
  process.env.JOURNEYS_URL = server.resolvedUrls?.local[0]
  return async () => {
    await server.close()
    if (!process.env.JOURNEYS_BUILD) await rm(outDir, { recursive: true, force: true, maxRetries: 10 })
  }
}
