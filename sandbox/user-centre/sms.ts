import { Refusal, type Call, type Routes } from '../frame/call'
import { done } from '../frame/replies'
import { settings } from '../frame/settings'
import type { World } from '../frame/world'
import { usePeople } from '../seed/people'

const LIFETIME = 10 * 60_000

export function sendCode(world: World, phone: string, operation: string) {
  const code = String(Math.floor(100_000 + Math.random() * 900_000))
  world.messages.push({ phone, code, operation, time: world.now() })
}

/** Refuses a code that was not the last one sent to the phone, or is too old. */
export function checkCode(world: World, phone: string, code: string) {
  const last = world.messages.findLast((message) => message.phone === phone)
  if (!last || last.code !== code) throw new Refusal('验证码错误')
  if (world.now() - last.time > LIFETIME) throw new Refusal('验证码已过期，请重新获取')
}

/** Whether a code for setting a password was sent to the phone. It replaces the former password. */
export const provedPhone = (world: World, phone: string) =>
  world.messages.some((message) => message.phone === phone && message.operation === 'MODIFYPASSWORD')

export function personByPhone({ world }: Call, phone: string) {
  const person = usePeople(world).find(({ mobile }) => mobile === phone)
  if (!person) throw new Refusal(`党员信息未入库，请联系客服：${settings.SERVICE_HOTLINE}`)
  return person
}

export const routes: Routes = {
  '/moru/v1/get/sms/validatecode': (call) => {
    const phone = call.text('Mobile')
    const operation = call.text('OperationType')
    if (!/^1\d{10}$/.test(phone)) throw new Refusal('手机号格式不正确')
    // A registration needs a phone without an account, everything else one with an account.
    if (operation !== 'REGEDISED') personByPhone(call, phone)
    else if (usePeople(call.world).some(({ mobile }) => mobile === phone))
      throw new Refusal('手机号已注册', 1002)
    sendCode(call.world, phone, operation)
    return done
  },
  '/moru/v1/put/sms/validatecode': (call) => {
    const [phone, code] = [call.text('Mobile'), call.text('ValidateCode')]
    if (!phone || !code) throw new Refusal('手机号或者验证码不能为空')
    checkCode(call.world, phone, code)
    return done
  },
}
