/*
 * Turns one HEIC photo into a JPEG in a worker. Once its handler is set it posts 'ready'; each
 * question after that gets one answer, the picture or `undefined` when a step fails.
 */
import openDecoder from 'libheif-js/libheif-wasm/libheif.js'
import { paint } from './drawing'

export interface HeicQuestion {
  source: Blob
  /** The decoder's own code. */
  wasmBinary: ArrayBuffer
}

async function toJpeg({ source, wasmBinary }: HeicQuestion) {
  const heif = await openDecoder({ wasmBinary })
  const file = heif.heif_context_alloc()!
  heif.heif_context_read_from_memory(file, await source.arrayBuffer())
  const { width, height, channels } = heif.heif_js_decode_image2(
    heif.heif_js_context_get_primary_image_handle(file),
    heif.heif_colorspace.heif_colorspace_RGB,
    heif.heif_chroma.heif_chroma_interleaved_RGBA,
  ) as { width: number; height: number; channels: [{ data: Uint8Array<ArrayBuffer>; stride: number }] }
  const [{ data, stride }] = channels
  // Rows may be longer than the picture is wide. It is upright already.
  const rows = new ImageData(new Uint8ClampedArray(data.buffer, data.byteOffset, data.length), stride / 4)
  // Cuts off the padding: at four bytes per pixel a stride of 4096 gives rows 1024 wide, of which
  // a width of 1000 is kept.
  const area = { left: 0, top: 0, width, height }
  return (await paint(await createImageBitmap(rows), { area, type: 'image/jpeg', quality: 90 })).picture
}

onmessage = async ({ data }: MessageEvent<HeicQuestion>) =>
  postMessage(await toJpeg(data).catch(() => undefined))
postMessage('ready')
