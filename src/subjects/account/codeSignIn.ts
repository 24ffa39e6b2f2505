/*
 * Keeps the fields of a sign-in form and sends them to the user centre once they are filled in and
 * consent is given. The answer goes to `finishSignIn` with what was sent; if no user comes back,
 * the attempt ends there. Otherwise `goesOn`, worked out from the new user and the one stored
 * before, travels along whichever way the app is entered: directly, by the back button or through
 * the password page.
 */
import { ref } from 'vue'
import { passes, useOnce } from '@/components/action'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { NO_CONSENT } from './constants'
import { LOGIN_BY_SMS } from './credential'
import { useAccountEndpoints } from './endpoints'
import { finishSignIn } from './signIn'
import { enterApp, isRenewal } from './windows'

/** Signing in with a code from an SMS. Users who have no password yet are then offered to set one. */
export function useCodeSignIn() {
  const win = useWindow()
  const { LOGIN_URL } = useAccountEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const phone = ref('')
  const code = ref('')
  const agreed = ref(false)

  const dologin = useOnce(async () => {
    const checked = passes(win, [
      [!phone.value, '手机号不能为空'],
      [!code.value, '请输入验证码'],
      [!agreed.value, NO_CONSENT],
    ])
    if (!checked) return
    win.wait('正在加载...')
    const LoginName = phone.value
    const sent = {
      Token,
      LoginName,
      PassWord: '',
      ValidateCode: code.value,
      LoginType: LOGIN_BY_SMS,
    } as const
    const answer = await getWrapped(LOGIN_URL, sent)
    // Cut to whole seconds but still in milliseconds: 1700000000789 becomes 1700000000000.
    const LoginTimeStamp = Math.floor(Date.now() / 1000) * 1000
    // Read ahead of `finishSignIn`, after which the stored user may already be the new one.
    const before = getUserEntity()
    const user = await finishSignIn(win, answer, { ...sent, LoginTimeStamp })
    if (!user) return
    win.toast('登录成功')
    const goesOn = isRenewal(win, user, before)
    if (String(user.EntityT.AppStatus) === '0') void offerPassword(LoginName, goesOn)
    else enterApp(win, goesOn)
  })

  async function offerPassword(registerPhoneNumber: string, goesOn: boolean) {
    const enter = () => enterApp(win, goesOn)
    // From here on the user is signed in: back leads into the app.
    win.onBack(enter)
    // Answers with the index of the button: 1 is '马上设置', and anything else enters the app.
    const answer = await win.choose('是否马上去设置登录密码？', '设置登录密码', ['稍后设置', '马上设置'])
    if (answer === 1) win.open('login/setting_password', { registerPhoneNumber, goesOn }, { fresh: true })
    else enter()
  }

  return { phone, code, agreed, dologin }
}
