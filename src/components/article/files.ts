import { isImg } from '@/core/checks'
import { html2Escape } from '@/core/texts'

export interface ArticleFile {
  FileID?: number | string
  FileName: string
  FileUrl: string
}

/** An article's files: pictures go to the end of its text, the others are attachments. */
export function sortFiles(markup: string | null | undefined, files: readonly ArticleFile[] | null = []) {
  const pictures = (files ?? []).filter(({ FileUrl }) => isImg(FileUrl))
  return {
    markup:
      (markup ?? '') + pictures.map(({ FileUrl }) => `<img src="${html2Escape(FileUrl)}"><br>`).join(''),
    attachments: (files ?? []).filter((file) => !pictures.includes(file)),
  }
}
