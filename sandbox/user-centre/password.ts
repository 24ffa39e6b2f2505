/*
 * Sets a member's password for the first time, after it was forgotten, or as a change. Each route
 * settles whose password it is and makes its own checks, then leaves the length rule and the
 * storing to setPassword.
 */
import { Refusal, type Routes } from '../frame/call'
import { done } from '../frame/replies'
import { signedIn } from '../frame/rights'
import type { Person } from '../seed/people'
import { checkCode, personByPhone, provedPhone } from './sms'

function setPassword(person: Person, password: string) {
  if (password.length < 6) throw new Refusal('密码长度不能少于6位')
  // Keeps the replaced password, since sign-in answers a former one with a reply code of its own.
  // On the first setting there is none to keep.
  if (person.password) person.formerPasswords.push(person.password)
  person.password = password
}

export const routes: Routes = {
  '/moru/v1/post/user/password': (call) => {
    const person = signedIn(call)
    if (call.text('PassWord') !== call.text('VerifyPassWord')) throw new Refusal('两次输入的密码不一致')
    if (person.password) throw new Refusal('您已设置过密码')
    setPassword(person, call.text('PassWord'))
    return done
  },
  '/moru/v1/put/user/forgot/password': (call) => {
    const person = personByPhone(call, call.text('Mobile'))
    checkCode(call.world, person.mobile, call.text('VreCode'))
    setPassword(person, call.text('PassWord'))
    return done
  },
  '/moru/v1/put/user/modify/password': (call) => {
    const person = signedIn(call)
    if (call.text('Mobile') !== person.mobile) throw new Refusal('手机号与登录用户不一致')
    // An empty old password leads to the check by provedPhone instead of a comparison.
    const old = call.text('OldPassWord')
    if (old ? old !== person.password : !provedPhone(call.world, person.mobile))
      throw new Refusal('原密码错误')
    setPassword(person, call.text('NewPassWord'))
    return done
  },
}
