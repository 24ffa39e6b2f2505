/*
 * Collects a request's whole body and turns it, together with the query, into name and value pairs
 * and files. Query pairs come before those of the body.
 */
import type { IncomingMessage } from 'node:http'
import type { SentFile } from './call'

interface Sending {
  fields: [name: string, value: unknown][]
  files: SentFile[]
}

/** Query, form, JSON and multipart fields in the order in which they came. */
export async function readSending(req: IncomingMessage, query: URLSearchParams): Promise<Sending> {
  const fields: Sending['fields'] = [...query]
  const files: SentFile[] = []
  const chunks: Buffer[] = []
  for await (const chunk of req) chunks.push(chunk)
  const body = Buffer.concat(chunks)
  const type = req.headers['content-type'] ?? ''
  if (type.startsWith('multipart/form-data')) {
    // `Response` is used for its multipart parser, which finds the boundary in the content type.
    const form = await new Response(body, { headers: { 'content-type': type } }).formData()
    for (const [field, value] of form) {
      if (typeof value === 'string') fields.push([field, value])
      else
        files.push({
          field,
          name: value.name,
          type: value.type,
          bytes: new Uint8Array(await value.arrayBuffer()),
        })
    }
  } else if (body.length) {
    fields.push(...textFields(body.toString('utf8')))
  }
  return { fields, files }
}

/**
 * The first character decides, not the content type: 'a=1&b=2' gives two pairs, while a leading
 * brace or bracket means JSON. An array has no names, so it goes whole under the empty one.
 */
function textFields(text: string): Sending['fields'] {
  if (!/^\s*[{[]/.test(text)) return [...new URLSearchParams(text)]
  const value: unknown = JSON.parse(text)
  return Array.isArray(value) ? [['', value]] : Object.entries(value as object)
}
