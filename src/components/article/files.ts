import { isImg } from '@/core/checks'
import { html2Escape } from '@/core/texts'

export interface ArticleFile {
  FileID?: number | string
  FileName: string
  FileUrl: string
}

/** Appends pictures to a text. */
export const addPictures = (markup = '', files: readonly ArticleFile[] = []) =>
  markup + files.map(({ FileUrl }) => `<img src="${html2Escape(FileUrl)}">`).join('')

/** An article's files: pictures, told by their address or name, go to the end of its text, the others are attachments. */
export function sortFiles(
  markup?: string,
  files: readonly ArticleFile[] = [],
  by: 'FileUrl' | 'FileName' = 'FileUrl',
) {
  const all: readonly ArticleFile[] = Array.isArray(files) ? files : []
  const pictures = all.filter((file) => isImg(file[by]))
  return {
    markup: addPictures(markup, pictures),
    attachments: all.filter((file) => !pictures.includes(file)),
  }
}
