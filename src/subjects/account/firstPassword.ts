import { useAction } from '@/components/action'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { LOGIN_BY_PASSWORD, saveLoginedUser } from './credential'
import { useAccountEndpoints } from './endpoints'
import { enterApp } from './windows'

/** Sets the first password of an account that has just signed in by code; from then on it signs in by password. */
export function useFirstPassword(
  LoginName: string,
  waiting: string,
  failed: (text: string) => unknown,
  goesOn?: boolean,
) {
  const win = useWindow()
  const { SET_PASSWORD_URL } = useAccountEndpoints()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()

  return useAction({
    waiting,
    send: (PassWord: string) => getWrapped(SET_PASSWORD_URL, { Token, PassWord, VerifyPassWord: PassWord }),
    async done(_, PassWord) {
      const credential = { LoginName, PassWord, VreCode: '', LoginType: LOGIN_BY_PASSWORD } as const
      await saveLoginedUser({ Token, ...credential, User_Token: Token })
      win.toast('设置成功')
      enterApp(win, goesOn)
    },
    failed,
  })
}
