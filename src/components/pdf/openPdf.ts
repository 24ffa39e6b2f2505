import {
  type PDFDocumentLoadingTask,
  PDFWorker,
  PasswordResponses,
  getDocument,
} from 'pdfjs-dist/legacy/build/pdf.mjs'
import type { Owner } from '@/runtime/owner'
import { started } from '@/runtime/startedWorker'

/** Character tables for Chinese fonts that aren't embedded in the document, and decoders for scanned pages. */
const files = import.meta.glob<string>(
  ['/node_modules/pdfjs-dist/cmaps/*{GB,CNS,B5}*.bcmap', '/node_modules/pdfjs-dist/wasm/*.wasm'],
  { query: '?url&no-inline', import: 'default', eager: true },
)

async function read(name: string) {
  const address = Object.entries(files).find(([path]) => path.endsWith(`/${name}`))?.[1]
  if (!address) throw new Error(`The PDF renderer has no file ${name}`)
  return new Uint8Array(await (await fetch(address)).arrayBuffer())
}

class CMapReaderFactory {
  fetch = async ({ name }: { name: string }) => ({
    cMapData: await read(`${name}.bcmap`),
    isCompressed: true,
  })
}

class WasmFactory {
  fetch = ({ filename }: { filename: string }) => read(filename)
}

/** Asks the user for a document's password; `again` after a wrong one. Nothing when they have none. */
export type AskPassword = (again: boolean) => Promise<string | undefined>

/** Starts the renderer, which ends with its owner. The function returned opens a document; it fails if that is no PDF. */
export async function startRenderer(owner: Owner) {
  // Once the renderer has failed to start a worker, it opens nothing until the app is started anew. Its own file can't
  // be read before Chrome 94: built as a worker of the app, it can.
  const port = await started(
    new Worker(new URL('pdfjs-dist/legacy/build/pdf.worker.min.mjs', import.meta.url), { type: 'module' }),
  )
  let loading: PDFDocumentLoadingTask | undefined
  owner.whenClosed(() => void Promise.resolve(loading?.destroy()).finally(() => port.terminate()))

  return async (file: Blob, askPassword: AskPassword) => {
    loading = getDocument({
      data: new Uint8Array(await file.arrayBuffer()),
      worker: PDFWorker.create({ port }),
      CMapReaderFactory,
      WasmFactory,
      useWorkerFetch: false,
      isEvalSupported: false,
    })
    loading.onPassword = async (tell: (password: string | Error) => void, reason: number) =>
      tell((await askPassword(reason === PasswordResponses.INCORRECT_PASSWORD)) ?? new Error('No password'))
    return loading.promise
  }
}
