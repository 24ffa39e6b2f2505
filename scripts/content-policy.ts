import type { Connect, Plugin } from 'vite'

/** Code comes from the app alone; pictures, map tiles, videos and services may lie anywhere. */
const POLICY = [
  "default-src 'none'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  'img-src * data: blob:',
  'media-src * blob:',
  "font-src 'self'",
  'connect-src *',
  'frame-src http: https:',
  "worker-src 'self'",
  "manifest-src 'self'",
  "base-uri 'none'",
  "form-action 'none'",
].join('; ')

/** Who may frame the app can only be said in a header. */
const POLICY_HEADER = `${POLICY}; frame-ancestors 'none'`

/** Not for the sandbox's pages: they stand for outside sites, which the app frames and which run their own scripts. */
const sending =
  (headers: Record<string, string>): Connect.NextHandleFunction =>
  (req, res, next) => {
    if (!/^\/sandbox(?:[/?]|$)/.test(req.url ?? ''))
      for (const [name, value] of Object.entries(headers)) res.setHeader(name, value)
    next()
  }

/** The built start page carries the policy itself, so that it holds on a server that forgets the header. */
export function contentPolicy(): Plugin {
  const unframed = { 'X-Frame-Options': 'DENY' }
  return {
    name: 'content-policy',
    transformIndexHtml: (html, { server }) =>
      server
        ? html
        : html.replace(
            /<meta charset.*/,
            `$&\n    <meta http-equiv="Content-Security-Policy" content="${POLICY}" />`,
          ),
    configureServer: ({ middlewares }) => void middlewares.use(sending(unframed)),
    configurePreviewServer: ({ middlewares }) =>
      void middlewares.use(sending({ ...unframed, 'Content-Security-Policy': POLICY_HEADER })),
  }
}
