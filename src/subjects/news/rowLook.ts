import { listed } from '@/core/replies'
import { LARGE_PICTURE } from './constants'
import type { NewsItem } from './records'

/** How `NewsRow` shows an item of the news site. */
export const rowLook = ({ NewsTitle, PostTime, ThemePicArr, TemplateId, ReadHits }: NewsItem) => ({
  title: NewsTitle,
  time: PostTime,
  pictures: listed(ThemePicArr),
  large: Number(TemplateId) === LARGE_PICTURE,
  read: ReadHits === 1,
})
