/*
 * Lets a phone that already has an account be used for a member only with its owner's agreement.
 * The client first asks about the phone and gets a token, then has a code sent to it and gets a
 * second token. agreeingHolder wants both tokens, the owner's guid and the code. The tokens are
 * digests of the phone, so they are computed again and not stored.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, one } from '../frame/replies'
import { allow } from '../frame/rights'
import { digest } from '../seed/identifiers'
import { usePeople } from '../seed/people'
import { checkCode, sendCode } from './sms'

/**
 * The different words before the phone keep its two tokens apart, so that one can't be given for
 * the other.
 */
const mobileToken = (phone: string) => digest(`checked ${phone}`)
const codeToken = (phone: string) => digest(`code for ${phone}`)

/** The account that holds the call's phone. */
function holder(call: Call) {
  if (!/^1\d{10}$/.test(call.text('Mobile'))) throw new Refusal('手机号格式不正确')
  return usePeople(call.world).find(({ mobile }) => mobile === call.text('Mobile'))
}

/**
 * The account that has the phone which an administrator enters for a member, if any. Refused unless its owner has
 * agreed.
 */
export function agreeingHolder(call: Call) {
  const owner = holder(call)
  // A phone without an account needs nobody's agreement, so tokens and code aren't looked at.
  if (!owner) return undefined
  const phone = owner.mobile
  const proved =
    call.text('ValidateMobileToken') === mobileToken(phone) &&
    call.text('ValidateCodeToken') === codeToken(phone) &&
    call.text('ValidateMemberGuid') === owner.guid
  if (!proved) throw new Refusal('该手机号已存在，请先完成短信验证')
  checkCode(call.world, phone, call.text('ValidateCode'))
  return owner
}

export const routes: Routes = {
  '/moru/v1/post/user/verifymobile': (call) => {
    allow(call, 'USER_CENTER_TOKEN')
    const owner = holder(call)
    return one({
      Activation: owner ? 1 : 0,
      ValidateToken: mobileToken(call.text('Mobile')),
      RegionId: owner ? '36' : '',
      OrganizCode: owner?.member?.branch.OrganizCode ?? '',
      MemberGuid: owner?.guid ?? '',
      ValidateMemberGuid: owner?.guid ?? '',
    })
  },
  '/moru/v1/get/mobile/verify': (call) => {
    allow(call, 'USER_CENTER_TOKEN')
    const owner = holder(call)
    if (!owner) throw new Refusal('该手机号无需验证')
    sendCode(call.world, owner.mobile, 'VERIFYMOBILE')
    return { ...done, ValidateToken: codeToken(owner.mobile) }
  },
}
