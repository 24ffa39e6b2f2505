/*
 * Keeps the accounts of visitors: sign-in, registration, change of password and deletion. The
 * routes share the list that `useVisitors` gives for the call's world and change it in place, so a
 * registration can be used by the next sign-in. Deletion also covers people outside that list who
 * aren't party members.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { encipher } from '../frame/cipher'
import { backend } from '../frame/replies'
import { takeOut } from '../frame/rows'
import { removePerson } from '../seed/all'
import { guid } from '../seed/identifiers'
import { usePeople } from '../seed/people'
import { provedPhone } from '../user-centre/sms'
import { useVisitors, type Visitor } from '../seed/visitors'

/**
 * Leaves the password out of the reply and sends the identity number enciphered, as `Idcard`.
 */
const account = ({ password: _, identityNumber, ...rest }: Visitor) =>
  backend({ ...rest, Idcard: encipher(identityNumber) })

/**
 * An unknown number and a wrong password get the same refusal, so the reply doesn't tell which
 * numbers are registered.
 */
function identify({ world }: Call, mobile: string, password: string) {
  const visitor = useVisitors(world).find((one) => one.Mobile === mobile)
  if (!visitor || visitor.password !== password) throw new Refusal('用户名或密码错误')
  return visitor
}

export const routes: Routes = {
  'api/v1/user/login': (call) => account(identify(call, call.text('mobile'), call.text('password'))),
  'api/v1/user/save': (call) => {
    call.need('userName', 'password', 'realName', 'idcard', 'mobile')
    const visitors = useVisitors(call.world)
    const mobile = call.text('mobile')
    // Sign-in finds a visitor by mobile number, so a second account with the same number could
    // never be reached.
    if (visitors.some((one) => one.Mobile === mobile)) throw new Refusal('该手机号已注册，请联系管理员处理')
    const visitor: Visitor = {
      UserId: 9001 + visitors.length,
      Guid: guid(`visitor ${mobile}`),
      UserName: call.text('userName'),
      RealName: call.text('realName'),
      Mobile: mobile,
      identityNumber: call.text('idcard'),
      password: call.text('password'),
    }
    visitors.push(visitor)
    return account(visitor)
  },
  'api/v1/user/update': (call) => {
    const visitor = identify(call, call.text('mobile'), call.text('oldPassword'))
    call.need('newPassword')
    visitor.password = call.text('newPassword')
    return backend()
  },
  /** Deletes accounts of visitors, and of other users who aren't party members. */
  'api/v1/user/delete': (call) => {
    const { world } = call
    const [id, password] = [call.text('guid'), call.text('password')]
    const visitors = useVisitors(world)
    const visitor = visitors.find((one) => one.Guid === id)
    const person = usePeople(world).find((one) => one.guid === id && !one.member)
    // A given password must match. Without one, a person can prove themselves by their phone, but
    // a visitor is refused.
    const proved = password
      ? (visitor ?? person)?.password === password
      : person && provedPhone(world, person.mobile)
    if (!proved) throw new Refusal('账号或密码错误')
    if (visitor) takeOut(visitors, visitor)
    if (person) removePerson(world, person)
    return backend()
  },
}
