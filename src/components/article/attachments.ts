import { md5 } from 'js-md5'
import { PDF_PATH, PDF_TITLE } from '@/core/records'
import { getFileType } from '@/core/texts'
import { isWebAddress } from '@/runtime/address'
import { type DownloadOptions, download } from '@/runtime/download'
import { pathFor, readFile } from '@/runtime/files'
import type { PagePath } from '@/runtime/pages'
import { phone } from '@/runtime/phone'
import { local } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'
import type { ArticleFile } from './files'

const FILE = 'file://'

export const readerDocument = () => ({
  title: local.get(PDF_TITLE),
  path: local.get(PDF_PATH).replace(FILE, ''),
})

/** Where a downloaded copy is kept. The hash is needed because files at different addresses may share a name. */
export const copyPath = (kind: 'pdf' | 'mp3', address: string, name: string) =>
  `documents/${kind}/${md5(address)}/${pathFor(name, 'documents').slice('documents/'.length)}` as const

/** Downloads a file to `path` unless it is there already. Answers with the text to show when that fails. */
export async function fetchCopy(
  win: PageWindow,
  path: ReturnType<typeof copyPath>,
  address: string,
  onProgress: DownloadOptions['onProgress'],
) {
  if ((await win.whileOpen(readFile(path))).ok) return ''
  win.wait('开始下载')
  const fetched = await win.untilBack((owner) => download(address, path, owner, { retries: 1, onProgress }))
  win.doneWaiting()
  if (fetched.ok) return ''
  return fetched.reason === 'full' ? '下载失败！手机存储空间不足' : '下载失败！'
}

/** What a tap on an attachment does. `reader` is the page that shows PDF files. */
export function useAttachments(reader?: PagePath) {
  const win = useWindow()

  async function readPdf({ FileName, FileUrl }: ArticleFile, page: PagePath) {
    const path = copyPath('pdf', FileUrl, FileName)
    const problem = await fetchCopy(win, path, FileUrl, (received, total) => {
      if (!received) win.wait('已连接到服务器')
      else if (received < total) win.wait(`已下载 ${Math.floor((received * 100) / total)}%`)
      else if (total) win.wait('下载完成')
    })
    if (problem) return win.alert(problem)
    local.set(PDF_TITLE, FileName)
    local.set(PDF_PATH, FILE + path)
    win.openByPath(page, {}, { id: 'viewer', fresh: true })
  }

  /** Hands the file to the phone, which opens it outside. */
  function openOutside({ FileUrl }: ArticleFile) {
    if (!phone.openOutside(FileUrl)) win.toast('附件无法下载')
  }

  function open(file: ArticleFile) {
    const { FileUrl } = file
    const isPdf = getFileType(FileUrl).toUpperCase() === '.PDF'
    // The reader can't draw in Safari before 16.4.
    if (reader && isPdf && isWebAddress(FileUrl) && 'OffscreenCanvas' in window) return readPdf(file, reader)
    return openOutside(file)
  }

  return open
}
