import type { ShownPicture } from '@/components/pictureViewer'
import { abridged } from '@/core/texts'
import type { PlatformNewsDetail } from './records'

/** The pictures of a picture article with their captions, in order. */
export const captioned = (article?: Pick<PlatformNewsDetail, 'PicContent'>): ShownPicture[] =>
  (article?.PicContent ?? []).map(({ NewsPic, NewsIntro }) => ({
    address: NewsPic,
    caption: NewsIntro ?? '',
  }))

const LONGEST = 200

export const shortened = ({ address, caption = '' }: ShownPicture): ShownPicture => ({
  address,
  caption: abridged(caption, LONGEST),
})
