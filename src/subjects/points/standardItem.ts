/*
 * Holds the form for a single item of the standard, which adds an item when no `Guid` is given and
 * changes one otherwise. The fields start from the extras, and for an existing item a loader can
 * fetch its current state from the list. Saving tidies the text, runs the checks, asks whether the
 * standard is still unused and then posts. Text is held in plain form and converted to entities
 * just for the request.
 */
import { useForm } from '@/components/form'
import { useRestored } from '@/components/restored'
import { getUserEntity } from '@/core/records'
import { entityOf, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { cutTo, entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { SCORE_TYPE_BASE } from './constants'
import { usePointsEndpoints } from './endpoints'
import type { PointsStandardItem } from './records'
import { scoreOptions } from './scores'
import { chineseQuotes, standardQuery, useStillUnused } from './standards'

/** A new item has no text, score or `Guid`. */
export interface StandardItemExtras {
  IntegralType?: number
  DataDescriton?: string
  DataScore?: number
  /** 0 while the standard is being edited. */
  IsApply?: number
  /**
   * Its presence decides everything that differs between adding and changing: loading, the save
   * address and whether a draft is restored.
   */
  Guid?: string
}

/**
 * The message in the checks spells out this number, so the two must change together.
 */
export const LONGEST_ITEM = 200

/** What the form holds of an item. */
const taken = ({ Integraldesc, Integralno }: Partial<PointsStandardItem>) => ({
  text: entitiesToUtf16(Integraldesc),
  score: Number(Integralno) || 0,
})

/** One item of the standard, to read, add or change. */
export function useStandardItem(extras: StandardItemExtras) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { GET_SCORE_STANDARD_LIST_API, ADD_SCORE_STANDARD_API, UPDATE_SCORE_STANDARD_API } =
    usePointsEndpoints()
  const { IntegralType = SCORE_TYPE_BASE, Guid } = extras
  const isStillUnused = useStillUnused()

  // There is no request for a single item here, so the category's list is searched by `Guid`. A
  // failed request or an item missing from the list both give undefined.
  async function load() {
    const query = standardQuery(getUserEntity()?.Token, IntegralType)
    const answer = await getWrapped(GET_SCORE_STANDARD_LIST_API, query)
    const items = listed(answer.ok ? entityOf(answer.body)?.Templatelist : undefined)
    return { item: items.find((item) => item.Guid === Guid) }
  }

  const { entries, submit } = useForm({
    fields: taken({ Integraldesc: extras.DataDescriton, Integralno: extras.DataScore }),
    edited: Guid ? { load, taken } : undefined,
    // A score of 0 means none chosen, which is also what `taken` makes of a missing or unreadable
    // one.
    checks: ({ text, score }) => [
      [!text, '考核项目描述不能为空'],
      [text.length > LONGEST_ITEM, '考核项目描述过长，已自动截取至200字'],
      [!score, '请选择分值'],
    ],
    waiting: '正在提交,请稍等',
    lookIn: '积分标准',
    // When the standard is in use, `isStillUnused` has already opened its own question, so this
    // returns without a request and without a message.
    async prepare({ text, score }) {
      if (!(await isStillUnused())) return
      return () =>
        postJson(Guid ? UPDATE_SCORE_STANDARD_API : ADD_SCORE_STANDARD_API, {
          Token: getUserEntity()?.Token,
          Guid,
          Integralno: score,
          Integraldesc: utf16toEntities(text),
          IntegralType,
        })
    },
    done() {
      win.toast('保存成功!')
      win.close()
    },
  })

  // Only a new item gets a key, one for each category, so drafts of different categories don't
  // mix.
  useRestored(Guid ? undefined : `points_standard_${IntegralType}`, entries)

  function save() {
    entries.text = chineseQuotes(entries.text.trim())
    void submit()
    // If the text was too long, the checks have just refused it. It is cut for the next attempt.
    entries.text = cutTo(entries.text, LONGEST_ITEM)
  }

  async function chooseScore() {
    clearFocus()
    // Offers scores from 0.5 to 99.5 in steps of 0.5. An unset 0 isn't among them and is passed as
    // undefined; without a choice the old score stays.
    const chosen = await win.pick(scoreOptions(0.5, 99.5, 0.5, IntegralType), entries.score || undefined)
    if (chosen) entries.score = chosen.value
  }

  // `IsApply` must be exactly 0: if it is left out, even an administrator can only read.
  return { editable: isPartyAdmin() && extras.IsApply === 0, IntegralType, entries, chooseScore, save }
}
