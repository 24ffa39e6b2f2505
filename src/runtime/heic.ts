import decoder from 'libheif-js/libheif-wasm/libheif.wasm?url'
import type { HeicQuestion } from './heic.worker'
import { type Outcome, refused } from './outcome'
import { CODE_PROBLEMS, fetchCode } from './pages'
import { canShow } from './pictures'
import { started } from './startedWorker'
import { askWorker } from './worker'

/** How the content begins, after four bytes. Names and types tell nothing: phones leave them out, or say ".jpg". */
const HEIC = /^ftyp(?:he[iv][cmsx]|mif1|msf1)/

/** Why there is no photo, and what the user can do. */
export const HEIC_PROBLEMS = {
  ...CODE_PROBLEMS,
  lost: '照片读取失败，请重新选择',
  heic: '无法读取HEIC（高效）格式的照片，请换一张，或在相机设置中关闭该格式后重拍',
}
export type HeicProblem = keyof typeof HEIC_PROBLEMS

async function showsHere(file: Blob) {
  const address = URL.createObjectURL(file)
  return canShow(address).finally(() => URL.revokeObjectURL(address))
}

async function startDecoder() {
  const answer = await fetch(decoder)
  if (!answer.ok) throw new Error(`The server has no ${decoder}`)
  const wasmBinary = await answer.arrayBuffer()
  const worker = new Worker(new URL('./heic.worker.ts', import.meta.url), { type: 'module' })
  return { wasmBinary, worker: await started(worker) }
}

/** The photo itself, or a JPEG made from a HEIC that this browser can't show. */
export async function readablePhoto(file: File): Promise<Outcome<{ photo: File }, HeicProblem>> {
  const start = await file
    .slice(4, 12)
    .text()
    .catch(() => '')
  if (!HEIC.test(start) || (await showsHere(file))) return { ok: true, photo: file }
  const fetched = await fetchCode(startDecoder)
  if (!fetched.ok) return fetched
  const { worker, wasmBinary } = fetched.code
  const question: HeicQuestion = { source: file, wasmBinary }
  const picture = await askWorker<Blob | undefined>(worker, question, undefined)
  if (!picture) return refused('heic')
  const { name, lastModified } = file
  const photo = new File([picture], name.replace(/(?:\.[^.]*)?$/, '.jpg'), {
    type: picture.type,
    lastModified,
  })
  return { ok: true, photo }
}
