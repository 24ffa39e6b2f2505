import { isImg } from '@/core/checks'
import { html2Escape } from '@/core/texts'

export interface ArticleFile {
  FileID?: number | string
  FileName: string
  FileUrl: string
}

type Files = readonly ArticleFile[]

const listed = (files?: Files): Files => (Array.isArray(files) ? files : [])

/** Appends pictures to a text. */
export const addPictures = (markup = '', files?: Files) =>
  markup +
  listed(files)
    .map(({ FileUrl }) => FileUrl && `<img src="${html2Escape(FileUrl)}">`)
    .join('')

/** The files as they can be listed and opened: a service may leave out names and addresses. */
export const named = (files?: Files) =>
  listed(files).map(({ FileName, FileUrl = '', ...file }): ArticleFile => ({
    ...file,
    FileName: FileName || '附件',
    FileUrl,
  }))

/** An article's files: pictures, told by their address or name, go to the end of its text, the others are attachments. */
export function sortFiles(markup?: string, files?: Files, by: 'FileUrl' | 'FileName' = 'FileUrl') {
  const all = listed(files)
  const pictures = all.filter((file) => isImg(file[by]))
  return {
    markup: addPictures(markup, pictures),
    attachments: all.filter((file) => !pictures.includes(file)),
  }
}
