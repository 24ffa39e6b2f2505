/*
 * Answers four account calls: registering, confirming identity, changing the head photo and
 * logging off. Registration proves the phone by an SMS code and ends in the same reply as a
 * sign-in, so a new member is signed in at once. The other three start from the signed-in person,
 * and their checks throw a Refusal before that person is changed or removed.
 */
import { Refusal, type Routes } from '../frame/call'
import { decipher } from '../frame/cipher'
import { done, one } from '../frame/replies'
import { signedIn } from '../frame/rights'
import { keepFile } from '../frame/uploads'
import { removePerson } from '../seed/all'
import { addPerson, usePeople } from '../seed/people'
import { signInReply } from './sign-in'
import { checkCode } from './sms'

export const routes: Routes = {
  '/moru/v1/post/user/register': (call) => {
    const phone = call.text('Mobile')
    checkCode(call.world, phone, call.text('ValidateCode'))
    if (usePeople(call.world).some(({ mobile }) => mobile === phone)) throw new Refusal('手机号已注册', 1002)
    return signInReply(call, addPerson(call.world, phone))
  },
  /** Sent when the party-branch service has accepted the member's answers. */
  '/moru/v1/post/user/oauth': (call) => {
    const person = signedIn(call)
    if (decipher(call.text('IDCarde')) !== person.identityNumber) throw new Refusal('身份信息不一致')
    return done
  },
  '/moru/v1/post/user/headphoto': (call) => {
    const person = signedIn(call)
    const bytes = Buffer.from(call.text('Base64Str'), 'base64')
    const { FileUrl } = keepFile(call, { field: 'Base64Str', name: 'head.png', type: 'image/png', bytes })
    // Keeps the FileUrl of the stored picture; signInReply later passes it through pictureUrl for
    // the user record.
    person.headPhoto = FileUrl
    return one(FileUrl)
  },
  '/moru/post/user/logoff/v1': (call) => {
    const person = signedIn(call)
    if (!decipher(call.text('DeviceInfo')).includes('DeviceUUID')) throw new Refusal('设备信息不正确')
    removePerson(call.world, person)
    return done
  },
}
