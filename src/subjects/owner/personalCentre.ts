/*
 * Lets users change their name, gender, birth date and head photo. The first three ask for a value
 * and hand the changed fields to one shared action, which sends them and then updates the stored
 * member record and the shown one. The photo takes another path: the picked file is passed to a
 * window of its own.
 */
import { useAction } from '@/components/action'
import { pickPhoto, takeShot } from '@/components/publish/pictures'
import { getYMD, strToDate } from '@/core/dates'
import { type PartyMemberInfo, getPartyMemberInfo, savePartyMemberInfo, updateUser } from '@/core/records'
import { chinaDate } from '@/runtime/chinaTime'
import { useWindow } from '@/runtime/window'
import { useOwnMember } from '@/subjects/account/ownMember'
import { GENDERS } from '@/subjects/members/constants'
import { useOwnRecordChange } from '@/subjects/members/modifyOwnRecord'
import { OWNER_TAB } from './events'

/** What users see and change of their own record. */
export function usePersonalCentre() {
  const win = useWindow()
  const changeOwnRecord = useOwnRecordChange()
  const member = useOwnMember()

  const modifyuserinfo = useAction({
    waiting: '正在修改...',
    send: (changes: Partial<PartyMemberInfo>) => changeOwnRecord(changes),
    // Reads the record again after the request and lays the changes over it, so fields that
    // weren't changed keep their stored values.
    done(_, changes) {
      const record = getPartyMemberInfo()
      if (!record) return
      member.value = { ...record, ...changes }
      savePartyMemberInfo(member.value)
      // The name is also kept in the user record, from which the owner tab takes it, so both are
      // updated before that tab reloads.
      if (changes.TrueName) {
        updateUser({ TrueName: changes.TrueName })
        win.reload(OWNER_TAB)
      }
      win.toast('修改成功')
    },
  })

  async function modifyName() {
    const entered = await win.prompt('', '修改姓名', '请输入你要修改的姓名', 'text', member.value?.TrueName)
    // Undefined ends quietly, while an entry of nothing but blanks is trimmed to nothing and gets
    // a toast.
    if (entered === undefined) return
    const TrueName = entered.trim()
    if (!TrueName) win.toast('姓名不能为空')
    else if (TrueName.length < 2 || TrueName.length > 20) win.toast('姓名不正确，请重填！')
    else await modifyuserinfo.run({ TrueName })
  }

  async function modifyGender() {
    const chosen = await win.pick(GENDERS, member.value?.GenderCode, '性别')
    if (chosen) await modifyuserinfo.run({ GenderCode: String(chosen.value), Gender: chosen.text })
  }

  async function modifyBirthDate() {
    const today = new Date()
    const known = strToDate(member.value?.BirthDated ?? '')
    // A missing or unreadable birth date gives NaN, and the picker then starts at today.
    const start = Number.isNaN(known) ? today : new Date(known)
    const date = await win.pickDate('date', start, chinaDate(1900), today, '生日')
    if (date) await modifyuserinfo.run({ BirthDated: getYMD(date.getTime()) })
  }

  async function modifyHeadPhoto() {
    // The order must match the labels of the action sheet, whose answer is the index here. Any
    // other answer finds no function, and nothing opens.
    const ways = [() => takeShot(win, { front: true }), () => pickPhoto(win)]
    const picked = await ways[await win.actionSheet(['拍照', '相册'])]?.()
    if (picked?.ok) win.open('owner/owner_my_head', { newPath: picked.path }, { fresh: true })
  }

  return { member, modifyName, modifyGender, modifyBirthDate, modifyHeadPhoto }
}
