import { isOwnSite } from '@/core/ownServices'
import { useServices } from '@/core/services'
import { liesUnder } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { markRead, newsMark } from './readMarks'
import type { NewsItem } from './records'

type Opened = Pick<NewsItem, 'Id' | 'ClassId' | 'LinkUrl' | 'PageType' | 'ThemePic'>

export const isTextPage = ({ PageType }: Pick<NewsItem, 'PageType'>) => String(PageType) === '0'

/** The extras for the article pages. */
export const newsExtras = ({ LinkUrl, Id, ClassId, ThemePic }: Opened) => ({
  LinkUrl: LinkUrl ?? '',
  newsId: Id,
  classId: ClassId,
  themePic: [ThemePic].flat()[0] ?? '',
})

/** Opens a tapped item: an article of the platform's news site in its page, anything else in the browser. */
export function useNewsOpener() {
  const win = useWindow()
  const { MORUAPI_URL } = useServices().bases

  /** `anywhere`: the news site's address may follow that of another site of the platform. */
  function openNews(item: Opened, { title = '', anywhere = false } = {}) {
    const address = item.LinkUrl ?? ''
    const ofNewsSite =
      liesUnder(address, MORUAPI_URL) ||
      (anywhere && !!MORUAPI_URL && isOwnSite(address) && address.includes(MORUAPI_URL))
    if (!ofNewsSite) win.open('public/webview', { mytitle: title, myurl: address })
    else if (isTextPage(item)) win.open('home/morudetail/morudetail', newsExtras(item))
    else win.open('home/morudetail/moru_news_detail', newsExtras(item))
  }
  return openNews
}

/** Opens a tapped item of a list and marks it as read. */
export function useMarkingOpener(mark = newsMark) {
  const openNews = useNewsOpener()
  return (item: NewsItem) => {
    markRead(item, mark)
    openNews(item)
  }
}
