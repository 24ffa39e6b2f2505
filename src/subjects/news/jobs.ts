import { computed, reactive } from 'vue'
import { useDetail } from '@/components/detail'
import { rowsOf } from '@/core/replies'
import { jobNoticeMark, withReadMarks } from './readMarks'
import type { SiteNewsItem } from './records'
import { useSiteNews } from './siteNews'

type Code = 'rmwz' | 'yqzp' | 'zpgg'

/** Job sites, the parks' sites and the newest notices. Each fills when its answer comes, and keeps its rows when none does. */
export function useJobs() {
  const getSiteNews = useSiteNews()
  const sections = reactive<Record<Code, SiteNewsItem[]>>({ rmwz: [], yqzp: [], zpgg: [] })

  async function fill(code: Code, count: number) {
    const answer = await getSiteNews(code, count)
    const rows = answer.ok ? rowsOf(answer.body) : []
    if (rows.length) sections[code] = withReadMarks(rows, jobNoticeMark)
    return answer.ok
  }

  const { state, refresh } = useDetail(async () => {
    const answered = await Promise.all([fill('rmwz', 100), fill('yqzp', 100), fill('zpgg', 5)])
    return answered.every(Boolean) ? { item: undefined } : { ok: false }
  })

  const isEmpty = computed(() => Object.values(sections).every((rows) => !rows.length))
  return { sections, isEmpty, state, refresh }
}
