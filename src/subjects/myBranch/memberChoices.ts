/*
 * Opens the pickers of a member form and puts the results into the caller's record. Nation,
 * political status and position come from the service through `dictionary`, which keeps them as
 * long as the form lives; gender is a fixed list. `pick` covers the choices from a list, while
 * days and positions have dialogs of their own. A dialog that yields nothing leaves the record as
 * it was.
 */
import { getYMD, strToDate } from '@/core/dates'
import { type StateReply, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import { chinaDate } from '@/runtime/chinaTime'
import { clearFocus } from '@/runtime/keyboard'
import type { PickerOption, PickerValue } from '@/runtime/overlay/columns'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { GENDERS } from '@/subjects/members/constants'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { MemberChoices } from '@/subjects/members/records'
import PositionSheet from './PositionSheet.vue'

/** The pickers of a member form. Each writes its choice into the record that `member` returns. */
export function useMemberChoices(member: () => MemberChoices, isNew?: boolean) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { GET_DIGITAL_DICTIONARY_API, GET_POLITICAL_STATUS, GET_POSITION_API } = useMemberEndpoints()

  /** Fetches a dictionary once. After a failure the next call tries again. */
  function dictionary<Row>(
    address: Address<StateReply<unknown, Row>>,
    fields: Fields,
    option: (row: Row) => PickerOption,
    failure: string,
  ) {
    // Shared by the later calls of the returned function. An empty list doesn't count as loaded,
    // so it is asked for again just like a failed one.
    let options: PickerOption[] = []
    return async () => {
      if (options.length) return options
      const answer = await getWrapped(address, { Token: settings().tokens.COMMON_TOKEN, ...fields })
      options = answer.ok ? rowsOf(answer.body).map(option) : []
      if (!options.length && failure) win.toast(failure)
      return options
    }
  }

  const getNation = dictionary(
    GET_DIGITAL_DICTIONARY_API,
    { DictionType: 'nationcodes', DataType: 1 },
    ({ ClassID, ClassName }) => ({ text: ClassName, value: ClassID }),
    '获取民族失败',
  )
  const named = ({ ID, Name }: { ID: number; Name: string }) => ({ text: Name, value: ID })
  const getPoliticalFace = dictionary(GET_POLITICAL_STATUS, {}, named, '获取政治面貌失败')
  // An empty `failure` suppresses the toast: only the form for a new member reports that positions
  // couldn't be loaded.
  const getPosition = dictionary(GET_POSITION_API, {}, named, isNew ? '获取党内职务失败' : '')

  async function pick(title: string, load: () => Promise<PickerOption[]>, chosen?: PickerValue) {
    clearFocus()
    win.wait()
    const options = await load()
    win.doneWaiting()
    // Compared as text, so that a record's '3' finds the option 3. A code that isn't among the
    // options passes `undefined` as the current value.
    const current = options.find(({ value }) => String(value) === String(chosen))
    return options.length ? win.pick(options, current?.value, title) : undefined
  }

  // `member` is called when the choice is made and not when the dialog opens, so the change goes
  // into the record that is current by then.
  const set = (changes: MemberChoices) => Object.assign(member(), changes)

  async function pickDay(field: 'JoinPartyDate' | 'BirthDate', title: string, first: Date) {
    clearFocus()
    // A missing day, or one for which `strToDate` gives a falsy result, starts the picker at the
    // present day.
    const start = new Date(strToDate(member()[field] ?? '') || Date.now())
    const day = await win.pickDate('date', start, first, isNew ? undefined : new Date(), title)
    if (day) set({ [field]: getYMD(day.getTime()) })
  }

  return {
    // Fills the three dictionaries ahead of the first tap. One that came back empty is fetched
    // again when its picker opens.
    load: () => Promise.all([getPosition(), getPoliticalFace(), getNation()]),
    async modifySex() {
      const picked = await pick('性别', async () => GENDERS, member().GenderCode)
      if (picked) set({ Gender: picked.text, GenderCode: String(picked.value) })
    },
    async modifyNation() {
      const picked = await pick('民族', getNation, member().NationCode)
      if (picked) set({ NationName: picked.text, NationCode: picked.value })
    },
    async modifyPoliticalFace() {
      const picked = await pick('政治面貌', getPoliticalFace, member().PoliticalID)
      if (picked) set({ PoliticalFace: picked.text, PoliticalID: picked.value })
    },
    modifyJoinPartyDate: () => pickDay('JoinPartyDate', '入党时间', chinaDate(1921, 7)),
    modifyBirthDate: () => pickDay('BirthDate', '出生日期', chinaDate(1900)),
    async modifyPosition() {
      clearFocus()
      // `Position` holds ids joined by commas: '3,7' becomes ['3', '7'], and an absent value
      // becomes [''].
      const held = String(member().Position ?? '').split(',')
      const chosen = await win.ask<PickerOption[]>(PositionSheet, { options: await getPosition(), held })
      if (!chosen) return
      // An empty choice is a real one and clears the positions: `join` gives '', which becomes 0.
      // Ids 3 and 7 give '3,7'.
      set({
        Position: chosen.map(({ value }) => value).join() || 0,
        PositionName: chosen.map(({ text }) => text).join(),
      })
    },
  }
}
