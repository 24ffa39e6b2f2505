import { GlobalWorkerOptions, getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs'
import workerSrc from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?url'
import type { Owner } from '@/runtime/owner'

GlobalWorkerOptions.workerSrc = workerSrc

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

/** Opens a document and its worker, which are closed with their owner. Fails if the file isn't a PDF. */
export async function openPdf(file: Blob, owner: Owner) {
  const loading = getDocument({
    data: new Uint8Array(await file.arrayBuffer()),
    CMapReaderFactory,
    WasmFactory,
    useWorkerFetch: false,
    isEvalSupported: false,
  })
  owner.whenClosed(() => void loading.destroy())
  return loading.promise
}
