/*
 * Holds the entries of a registration's first step and checks them before the window for the
 * password opens. The entries live in refs that are returned for the page; nextStep gathers them
 * into one Registration, which travels to the next window as JSON text. No request is sent from
 * here.
 */
import { ref } from 'vue'
import { passes } from '@/components/action'
import { IdentityCodeValid, isMorbileNumber } from '@/core/checks'
import { KIVO_SITE_ID } from '@/core/constants'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { NO_CONSENT } from './constants'
import type { Registration } from './visitor'

const GENDERS = [
  { text: '男', value: 1 },
  { text: '女', value: 0 },
]

/** The first step of a visitor's registration: who they are. */
export function useVisitorForm() {
  const win = useWindow()
  const realName = ref('')
  const idcard = ref('')
  const mobile = ref('')
  const agreed = ref(false)
  const sex = ref(GENDERS[0]!)

  async function showPicker() {
    clearFocus()
    // A pick without a result keeps the present choice.
    sex.value = (await win.pick(GENDERS, sex.value.value, '性别')) ?? sex.value
  }

  function nextStep() {
    clearFocus()
    // Each row pairs a condition that refuses the entries with its message; missing entries are
    // listed before malformed ones.
    const checked = passes(win, [
      [!realName.value.trim(), '用户姓名不能为空'],
      [!mobile.value.trim(), '用户手机号不能为空'],
      [!idcard.value.trim(), '用户身份证号码不能为空'],
      [!isMorbileNumber(mobile.value), '手机号码不正确'],
      [!IdentityCodeValid(idcard.value), '身份证号码不正确'],
      [!agreed.value, NO_CONSENT],
    ])
    if (!checked) return
    // The mobile number serves as the user name too.
    const registration: Registration = {
      userName: mobile.value,
      siteId: KIVO_SITE_ID,
      password: '',
      realName: realName.value.trim(),
      sex: sex.value.value,
      idcard: idcard.value,
      mobile: mobile.value,
      userType: 99,
    }
    win.open('guest/guest_set_pwd', { loginData: JSON.stringify(registration) })
  }

  return { realName, idcard, mobile, agreed, sex, showPicker, nextStep }
}
