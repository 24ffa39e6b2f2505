/*
 * Draws each picture it is sent; undefined tells the page that this failed.
 */
import { type Drawing, draw } from './drawing'

onmessage = async ({ data }: MessageEvent<{ source: Blob; drawing: Drawing }>) =>
  postMessage(await draw(data.source, data.drawing).catch(() => undefined))
