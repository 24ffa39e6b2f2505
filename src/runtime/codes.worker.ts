/*
 * Answers each posted picture with its code's text, or undefined when reading fails.
 */
import { findCode } from './codes'

onmessage = async ({ data }: MessageEvent<Blob>) => postMessage(await findCode(data).catch(() => undefined))
