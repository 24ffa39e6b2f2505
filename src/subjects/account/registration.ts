/*
 * Registers a phone number with its SMS code and treats the reply as a sign-in, so the new user
 * needs no second request to get in. A number that already has an account leads to a choice
 * between resetting the password and signing in.
 */
import { ref } from 'vue'
import { passes, useOnce } from '@/components/action'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { LOGIN_BY_SMS } from './credential'
import { useAccountEndpoints } from './endpoints'
import { finishSignIn } from './signIn'
import { openSignIn } from './windows'

const ALREADY_REGISTERED = 1002

/** A new account for a phone, proved by a code from an SMS. It is signed in at once and then gets its password. */
export function useRegistration() {
  const win = useWindow()
  const { REGISTER_URL } = useAccountEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  const phone = ref('')
  const code = ref('')

  const { busy, run: doreg } = useOnce(async () => {
    const checked = passes(win, [
      [!phone.value, '手机号不能为空'],
      [!code.value, '请填写验证码'],
    ])
    if (!checked) return
    win.wait('正在加载...')
    const Mobile = phone.value
    // Copied because the field is emptied after the answer, whatever it says, while the credential
    // below still needs the code.
    const ValidateCode = code.value
    const query = { Token, Mobile, ValidateCode }
    const answer = await win.request(REGISTER_URL, { wrapped: true, query, timeout: 0 })
    code.value = ''
    // `Number` lets the code match as 1002 or as "1002".
    if (answer.ok && Number(answer.body.StateCode) === ALREADY_REGISTERED) {
      // This path returns before `finishSignIn`, so the waiting sign has to be ended here.
      win.doneWaiting()
      return offerOtherWays()
    }
    const user = await finishSignIn(win, answer, {
      LoginName: Mobile,
      PassWord: '',
      ValidateCode,
      LoginType: LOGIN_BY_SMS,
      LoginTimeStamp: Date.now(),
    })
    if (!user) return
    win.toast(user.StateInfo ?? '')
    win.open('login/reg2')
  })

  async function offerOtherWays() {
    const text = '该手机号已经注册过了,您可以选择：'
    // 0 and 1 are the positions in the list; any other answer leaves the user on this page.
    const way = await win.choose(text, '用户您好！', ['找回密码', '马上登录'])
    if (way === 0) win.open('login/forget_password')
    if (way === 1) openSignIn(win)
  }

  return { phone, code, busy, doreg }
}
