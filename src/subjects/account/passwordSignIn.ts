/*
 * Signs a user in by name and password, which the caller hands to `dologin`. The same object is
 * sent to the user centre and given to `finishSignIn` as the credential, and the app opens only if
 * that yields a user.
 */
import { ref } from 'vue'
import { useOnce } from '@/components/action'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { LOGIN_BY_PASSWORD } from './credential'
import { useAccountEndpoints } from './endpoints'
import { finishSignIn, signedInUser } from './signIn'
import { enterApp, isRenewal } from './windows'

export function usePasswordSignIn() {
  const win = useWindow()
  const { LOGIN_URL } = useAccountEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const password = ref('')

  const dologin = useOnce(async (LoginName: string, PassWord: string) => {
    win.wait('正在登录...')
    const sent = { Token, LoginName, PassWord, VreCode: '', LoginType: LOGIN_BY_PASSWORD } as const
    const answer = await getWrapped(LOGIN_URL, sent)
    // Emptied as soon as the answer holds a user, even if `finishSignIn` then fails; after a
    // refusal the entry stays for correction.
    if (signedInUser(answer)) password.value = ''
    const before = getUserEntity()
    const user = await finishSignIn(win, answer, sent)
    if (!user) return
    win.toast('登录成功')
    enterApp(win, isRenewal(win, user, before))
  })

  return { password, dologin }
}
