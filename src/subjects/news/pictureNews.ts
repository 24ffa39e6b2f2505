/*
 * Turns a picture article's photos into what the picture viewer shows, and can shorten their
 * captions.
 */
import type { ShownPicture } from '@/components/pictureViewer'
import { listed } from '@/core/replies'
import { abridged } from '@/core/texts'
import type { PlatformNewsDetail } from './records'

/** A picture article's photos, each with its caption. */
export const captioned = (article?: Pick<PlatformNewsDetail, 'PicContent'>): ShownPicture[] =>
  listed(article?.PicContent).map(({ NewsPic, NewsIntro }) => ({
    address: NewsPic,
    caption: NewsIntro ?? '',
  }))

/**
 * The limit passed to `abridged` for a caption.
 */
const LONGEST = 200

/**
 * Returns a new object, so the full caption stays available in the original.
 */
export const shortened = ({ address, caption = '' }: ShownPicture): ShownPicture => ({
  address,
  caption: abridged(caption, LONGEST),
})
