import type { Routes } from '../frame/call'
import { caller } from '../frame/rights'

export const routes: Routes = {
  /** Lets a signed-in user into the branch's management pages in a browser, by the code shown there. */
  '/userloginqrcode.ashx': (call) =>
    caller(call) && call.text('qrguid')
      ? { status: 1, msg: '登录成功' }
      : { status: 0, msg: '二维码已失效，请刷新后重试' },
}
