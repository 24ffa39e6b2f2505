/** The openness list's window, which loads anew after a change. */
export const OPENNESS_LIST = 'dwgk_list_content'
export const NEWS_DETAIL = 'news_content'
export const SAMPLE_DETAIL = 'moban_news_content'
