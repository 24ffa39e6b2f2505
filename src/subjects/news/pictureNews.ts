import type { ShownPicture } from '@/components/pictureViewer'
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
  caption: caption.length > LONGEST ? `${caption.slice(0, LONGEST)}...` : caption,
})
