import { useOnce } from '@/components/action'
import { NO_NETWORK } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { at } from '@/runtime/address'
import { networkConnected } from '@/runtime/phone'
import { request } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { readConsoleCode } from './scanned'

const FAILED = '登录失败，请稍后重试！'

/** Signs the user in to the branch's management pages in a browser, by the QR code that was scanned there. */
export function useConsoleSignIn(scanned: string) {
  const win = useWindow()
  const Token = getUserEntity()?.Token
  // Checked here too: this page can also be opened without the scanner.
  const code = readConsoleCode(scanned)

  const gotoLogin = useOnce(async () => {
    if (!Token || !code) return win.toast(FAILED)
    const { qrguid } = code
    const address = at<{ status: number; msg?: string }>(code.address, '')
    win.wait('正在登录，请稍后...')
    const answer = await win.whileOpen(request(address, { query: { Token, qrguid } }))
    win.doneWaiting()
    if (!answer.ok) return win.toast(networkConnected() ? FAILED : NO_NETWORK)
    if (Number(answer.body.status) !== 1) return win.toast(answer.body.msg || FAILED)
    win.toast('扫码登录成功！')
    win.close()
  })
  return { gotoLogin }
}
