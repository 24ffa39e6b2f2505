/*
 * Keeps the first file of a call, and deletes kept files by address. State codes are strings here.
 */
import type { Routes } from '../frame/call'
import { allow } from '../frame/rights'
import { keepFile, useUploads } from '../frame/uploads'

/** The file service of the micro-services, with its own envelope. */
export const routes: Routes = {
  '/upload/file': (call) => {
    const { FileUrl, FileName } = keepFile(call, call.files[0])
    return { StateCode: '200', StateInfo: 'OK', Data: [{ Url: `${FileUrl}?filename=${FileName}` }] }
  },
  '/file/delete': (call) => {
    allow(call, 'COMMON_TOKEN')
    // The map is keyed by the last part of the address: '/files/uploads/a.jpg' looks up 'a.jpg'.
    useUploads(call.world).delete(call.text('fileUrl').split('/').at(-1) ?? '')
    return { StateCode: '200', StateInfo: 'ok' }
  },
}
