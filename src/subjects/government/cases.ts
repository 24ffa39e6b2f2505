/*
 * Looks up cases page by page, for staff at the service of their region and for everybody else at
 * the public one. The plain list and the search share one loader: the list passes an empty number,
 * the search the last number that got through its checks. The totals of waiting and completed
 * cases are kept beside the rows and change as pages arrive.
 */
import { reactive, ref } from 'vue'
import { type FailedPage, hasFailed, unlessRefused } from '@/components/failure'
import type { RowsPage } from '@/components/pagedList'
import { listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { withoutBlanks } from '@/core/texts'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { FORMAT, useAudience } from './audience'
import { useGovernmentEndpoints } from './endpoints'
import { useGovernmentList } from './list'
import type { CaseLookupItem } from './records'

const PageSize = 6

function useCases() {
  const { getWrapped } = useRequests()
  const { isStaff, TOKEN, REGIONID, ROLES } = useAudience()
  const { bjcxUrl, bjcxListPublicList } = useGovernmentEndpoints()
  const counts = reactive({ waitCount: 0, completeCount: 0 })

  async function getCases(Sn: string, PageIndex: number): Promise<RowsPage<CaseLookupItem> | FailedPage> {
    const wanted = { Sn, PageSize, PageIndex }
    const answer = unlessRefused(
      await (isStaff
        ? getWrapped(bjcxUrl, { format: FORMAT, Token: TOKEN, Regionid: REGIONID, ...wanted })
        : getWrapped(bjcxListPublicList, { roleId: ROLES, ...wanted })),
    )
    if (!answer.ok) return answer
    // The page may sit in either field, with `EntityT` first. A reply with neither counts as a
    // page without rows.
    const {
      businessList,
      waitCount = 0,
      completeCount = 0,
    } = answer.body.EntityT ?? answer.body.DataEntity ?? {}
    const rows = listed(businessList)
    // An empty page leaves the totals alone; otherwise scrolling past the last row would set them
    // to 0.
    if (rows.length) Object.assign(counts, { waitCount, completeCount })
    return { rows, ends: rows.length < PageSize, full: rows.length >= PageSize }
  }

  return { counts, getCases }
}

export function useCaseList() {
  const { counts, getCases } = useCases()
  return { counts, list: useGovernmentList((index) => getCases('', index)) }
}

const NO_NUMBER = '请输入正确的查件号'

export function useCaseSearch() {
  const win = useWindow()
  const { getCases } = useCases()
  const typed = ref('')
  // Kept apart from `typed`, so that further pages still ask for the number searched for after the
  // field has been edited.
  let number = ''

  const list = useGovernmentList(
    async (index) => {
      const page = await getCases(number, index)
      // Some services refuse a number that they don't know: their reason is told as well.
      const isUnanswered = hasFailed(page) && !page.toast
      return isUnanswered
        ? page
        : { ...page, placeholder: number ? '该查件号无数据，请重新输入!' : '暂无数据!' }
    },
    { waits: true },
  )
  list.placeholder = useAudience().isStaff ? '请在上方输入查件号查询' : '请输入完整的查件号查询!'

  function search() {
    clearFocus()
    const text = withoutBlanks(typed.value)
    // `Number('')` is 0, not NaN, so text that is empty once its blanks are gone needs a test of
    // its own below.
    if (!typed.value) list.clear('请输入查件号')
    // A placeholder wouldn't be seen, because the old rows stay.
    else if (!text && list.rows.length) win.toast(NO_NUMBER)
    else if (!text || Number.isNaN(Number(text))) list.clear(NO_NUMBER)
    else {
      // Must be set before the restart, because the loader reads it when it asks for the first
      // page.
      number = text
      void list.restart()
      list.placeholder = '正在查询中...'
    }
  }

  return { typed, list, search }
}
