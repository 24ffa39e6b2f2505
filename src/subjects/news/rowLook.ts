import { LARGE_PICTURE } from './constants'
import type { NewsItem } from './records'

/** How `NewsRow` shows an item of the news site. */
export const rowLook = ({ NewsTitle, PostTime, ThemePicArr, TemplateId, ReadHits }: NewsItem) => ({
  title: NewsTitle,
  time: PostTime,
  pictures: Array.isArray(ThemePicArr) ? ThemePicArr : [],
  large: Number(TemplateId) === LARGE_PICTURE,
  read: ReadHits === 1,
})
