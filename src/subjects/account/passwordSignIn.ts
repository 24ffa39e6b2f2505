import { ref } from 'vue'
import { passes, useOnce } from '@/components/action'
import { isMorbileNumber } from '@/core/checks'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { withoutBlanks } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { NO_CONSENT } from './constants'
import { LOGIN_BY_PASSWORD } from './credential'
import { useAccountEndpoints } from './endpoints'
import { finishSignIn, signedInUser } from './signIn'
import { openFreshMainScreen } from './windows'

export function usePasswordSignIn() {
  const win = useWindow()
  const { LOGIN_URL } = useAccountEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const phone = ref('')
  const password = ref('')
  const agreed = ref(false)

  const dologin = useOnce(async () => {
    const LoginName = withoutBlanks(phone.value)
    const checked = passes(win, [
      [!LoginName, '手机号不能为空'],
      [!isMorbileNumber(LoginName), '请输入正确的手机号'],
      [!password.value, '密码不能为空'],
      [!agreed.value, NO_CONSENT],
    ])
    if (!checked) return
    win.wait('正在登录...')
    const sent = {
      Token,
      LoginName,
      PassWord: password.value,
      VreCode: '',
      LoginType: LOGIN_BY_PASSWORD,
    } as const
    const answer = await getWrapped(LOGIN_URL, sent)
    if (signedInUser(answer)) password.value = ''
    if (!(await finishSignIn(win, answer, sent))) return
    win.toast('登录成功')
    openFreshMainScreen(win)
  })

  return { phone, password, agreed, dologin }
}
