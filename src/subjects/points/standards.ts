import { ref } from 'vue'
import { useAction } from '@/components/action'
import { unlessRefused } from '@/components/failure'
import { usePagedList } from '@/components/pagedList'
import { isSet } from '@/core/flags'
import { NO_DATAS } from '@/core/messages'
import { codeOf, entityOf, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { useServices } from '@/core/services'
import { type PageWindow, useWindow } from '@/runtime/window'
import { CATEGORIES, DEFAULT_PAGE_SIZE_LARGE, SCORE_TYPE_BASE } from './constants'
import { usePointsEndpoints } from './endpoints'
import {
  hideEditState,
  hidePublishBtn,
  initApply,
  showEditState,
  showPublishBtn,
  standardList,
} from './events'
import type { PointsStandardItem, StandardSet } from './records'

export const standardQuery = (Token: string | undefined, IntegralType: number, PageIndex = 1) => ({
  Token,
  IntegralType,
  KeyWord: '',
  PageIndex,
  PageSize: DEFAULT_PAGE_SIZE_LARGE,
})

/** The service's code for a category without items. */
const NO_ITEMS = 1004

const IN_USE =
  '本支部已有党员自评本月的党员积分，制定标准后本月自评的党员积分将失效，建议在每月初未有党员自评时制定标准。'

async function offerClearing(win: PageWindow) {
  if (await win.confirm(IN_USE, '温馨提示', '制定标准')) win.open('party/party_v2/score/standard/month_score')
}

/** Just before the standard changes: whether nobody has been evaluated since its editing began. Else the user is asked. */
export function useStillUnused() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { GET_SCORE_STANDARD_LIST_API } = usePointsEndpoints()
  return async () => {
    const answer = await getWrapped(GET_SCORE_STANDARD_LIST_API, standardQuery(Token, SCORE_TYPE_BASE))
    if (!answer.ok || !isSet(entityOf(answer.body)?.IsApply)) return true
    void offerClearing(win)
    return false
  }
}

/**
 * Switches the standards tab to editing. If members have been evaluated this month, those scores must be cleared
 * first, also when the first is given while the standards are being edited.
 */
export function useEditMode() {
  const win = useWindow()
  const editing = ref(false)
  /** Whether somebody has been evaluated this month; undefined until a list has loaded. */
  const inUse = ref<boolean>()

  function switchTo(on: boolean) {
    editing.value = on
    inUse.value = undefined
    for (const { dataType } of CATEGORIES)
      win.fire(standardList(dataType), on ? showPublishBtn : hidePublishBtn)
  }
  win.on(initApply, ({ IsApply }) => {
    const ends = editing.value && isSet(IsApply)
    if (ends) switchTo(false)
    inUse.value = isSet(IsApply)
    if (ends) void begin()
  })
  win.on(showEditState, () => switchTo(true))
  win.on(hideEditState, () => switchTo(false))

  const begin = () => (inUse.value ? offerClearing(win) : switchTo(true))
  return { editing, offered: () => isPartyAdmin() && !editing.value && inUse.value !== undefined, begin }
}

/** One category of the standard, opened while the standards are being edited or read. */
export function useStandardList(IntegralType: number, opensEditing: boolean) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped, doPost } = useRequests()
  const { GET_SCORE_STANDARD_LIST_API, DEL_SCORE_STANDARD_API } = usePointsEndpoints()
  const isStillUnused = useStillUnused()

  const editing = ref(opensEditing && isPartyAdmin())
  win.on(showPublishBtn, () => (editing.value = isPartyAdmin()))
  win.on(hidePublishBtn, () => (editing.value = false))

  const totals = ref<StandardSet>()
  const list = usePagedList<PointsStandardItem>(
    async () => {
      const reply = await getWrapped(GET_SCORE_STANDARD_LIST_API, standardQuery(Token, IntegralType))
      if (codeOf(reply) === NO_ITEMS) return { rows: [], placeholder: NO_DATAS }
      const answer = unlessRefused(reply)
      if (!answer.ok) return answer
      const found = (totals.value = entityOf(answer.body))
      if (found) win.fireHost(initApply, { IsApply: found.IsApply })
      return { rows: listed(found?.Templatelist) }
    },
    { single: true },
  )

  async function open(tapped?: PointsStandardItem) {
    const edits = editing.value
    const item = tapped && edits ? await list.current(({ Guid }) => Guid === tapped.Guid) : tapped
    // The list may have told that somebody has evaluated, which ends the editing.
    if ((tapped && !item) || editing.value !== edits) return
    win.open('party/party_v2/score/standard/standard_fabu', {
      IntegralType,
      DataDescriton: item?.Integraldesc,
      DataScore: item?.Integralno,
      IsApply: editing.value ? 0 : 1,
      Guid: item?.Guid,
    })
  }

  const deletion = useAction({
    waiting: '删除中...',
    async prepare({ Guid }: PointsStandardItem) {
      if (await isStillUnused()) return () => doPost(DEL_SCORE_STANDARD_API, { Token, Guid, Dtime: '' })
    },
    done(_reply, { Guid }) {
      win.toast('删除成功')
      void list.takeOut((row) => row.Guid === Guid)
      void list.reload()
    },
  })
  const remove = (item: PointsStandardItem) => win.menu({ 确认删除: () => deletion.run(item) })

  return { list, totals, editing, open, remove }
}

/** Cuts an item's text so that it fits into three lines, with room for its score. */
export function shortened(text: string, width: number) {
  const limit = Math.trunc(((width - 30) / 17) * 3 - 4)
  const characters = [...text]
  return characters.length > limit ? `${characters.slice(0, limit).join('')}...` : text
}

/** Replaces straight quotes with Chinese ones, in turn an opening and a closing one. */
export function chineseQuotes(text: string) {
  let count = 0
  return text.replace(/['"]/g, () => (count++ % 2 ? '”' : '“'))
}
