/*
 * Takes pictures and attachments from a signed-in caller, as streamed files or as Base64 text, and
 * stores them through keepFile. The Base64 route first rebuilds its entries in the shape of
 * streamed files, so the same storing step serves them.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedIn } from '../frame/rights'
import { keepFile } from '../frame/uploads'

const MAX_ATTACHMENT = 2 * 1024 * 1024

export const routes: Routes = {
  '/moru/v1/post/uploads/stream/img/list': (call) => {
    signedIn(call)
    return many(call.files.map((file) => keepFile(call, picture(file))))
  },
  '/moru/v1/post/uploads/stream/attachment/list': (call) => {
    signedIn(call)
    // Sizes are checked for the whole batch before anything is stored, so one file that is too big
    // keeps none. Exactly 2 MiB still passes.
    if (call.files.some(({ bytes }) => bytes.length > MAX_ATTACHMENT)) throw new Refusal('文件不能大于2M')
    return many(call.files.map((file) => keepFile(call, file)))
  },
  /** Pictures in Base64, which older forms send. */
  '/moru/v1/post/uploads/img/list': (call) => {
    signedIn(call)
    const sent = call.list<{ FileName: string; FileType: string; Base64Str: string }>('ListBase64File')
    // A name without an extension gets one: 'scan' becomes 'scan.jpg', while 'scan.png' stays.
    const files = sent.map(({ FileName, Base64Str }) => ({
      field: 'ListBase64File',
      name: /\.\w+$/.test(FileName) ? FileName : `${FileName}.jpg`,
      type: 'image/jpeg',
      bytes: Buffer.from(Base64Str, 'base64'),
    }))
    return many(files.map((file) => keepFile(call, file)))
  },
}

function picture(file: Call['files'][number]) {
  if (!file.type.startsWith('image/')) throw new Refusal('图片格式不正确')
  return file
}
