/*
 * Signs a member in by password, SMS code or an earlier token. identify chooses the way by
 * LoginType and either returns the person or throws; signInReply then builds the user record and
 * adds a new token. Registration uses signInReply too, without identify.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { encipher } from '../frame/cipher'
import { pictureUrl } from '../frame/uploads'
import { one } from '../frame/replies'
import { newToken, personByToken, roles, type Person } from '../seed/people'
import { ownAddresses } from './addresses'
import { checkCode, personByPhone } from './sms'

const PASSWORD = 0
const SMS = 1
const REPEAT = 2
const PASSWORD_ENDED = 1009

/** The whole sign-in reply, which the client keeps as its user record. */
export function signInReply(call: Call, person: Person) {
  const user = {
    Id: person.id,
    Guid: person.guid,
    LoginName: person.mobile,
    TrueName: person.name,
    Mobile: person.mobile,
    AppStatus: person.password ? '1' : '0',
    Roles: roles(person),
    HeadPhotoUrl: pictureUrl(call, person.headPhoto),
    IdCard: encipher(person.identityNumber),
    SystemUrlEntityList: [ownAddresses(call)],
  }
  return { ...one(user), Token: newToken(call.world, person) }
}

function identify(call: Call): Person {
  const phone = call.text('LoginName')
  switch (call.number('LoginType')) {
    case PASSWORD: {
      const person = personByPhone(call, phone)
      if (!person.password) throw new Refusal('您还未设置密码，请使用验证码登录')
      if (person.password !== call.text('PassWord')) {
        // A password that was replaced is refused with code 1009, so that the client can tell it
        // from a mere typing error.
        const former = person.formerPasswords.includes(call.text('PassWord'))
        throw former ? new Refusal('密码已失效，请重新登录', PASSWORD_ENDED) : new Refusal('用户名或密码错误')
      }
      return person
    }
    case SMS:
      // The code is checked before the account is looked up, so a phone that was sent no code is
      // refused for the code, whether or not it has an account.
      checkCode(call.world, phone, call.text('ValidateCode'))
      return personByPhone(call, phone)
    case REPEAT: {
      const person = personByToken(call.world, call.text('LoginedToken'))
      // An unknown token gives undefined, which equals no phone, so it is refused here as well.
      if (person?.mobile !== phone) throw new Refusal('登录已失效，请重新登录', 401)
      return person
    }
    default:
      throw new Refusal('登录方式不正确')
  }
}

export const routes: Routes = {
  '/moru/v1/put/user/login': (call) => signInReply(call, identify(call)),
}
