/*
 * Defines the tabs of the home page in the order of the array, each with the page it hosts and the
 * class number that page receives.
 */
import type { HostedTab } from '@/components/tabHost'
import {
  BIG_NINETEEN_CLASS_ID,
  DJ_CLASS_ID,
  SP_CLASS_ID,
  SS_CLASS_ID,
  TZ_HOME_CLASS_ID,
  ZT_HOME_CLASS_ID,
} from './constants'

/**
 * `as const` keeps the page name a literal type instead of widening it to string.
 */
const news = (label: string, id: string, classid: number) => ({
  label,
  id,
  page: 'home/home_news_lists' as const,
  extras: { classid },
})

/** The columns of the home tab. */
export const columns: (HostedTab & { label: string })[] = [
  { label: '推荐', id: 'home_page_1', page: 'home/home_first_page' },
  news('十九大精神', 'home_page_7', BIG_NINETEEN_CLASS_ID),
  news('时政', 'home_page_2', SS_CLASS_ID),
  news('党建', 'home_page_3', DJ_CLASS_ID),
  news('人事', 'home_page_4', TZ_HOME_CLASS_ID),
  news('时评', 'home_page_5', SP_CLASS_ID),
  { label: '专题', id: 'home_page_6', page: 'home/subjectPage', extras: { classId: ZT_HOME_CLASS_ID } },
]
