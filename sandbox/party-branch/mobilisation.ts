/*
 * Checks that an administrator of the named branch has given a message and at least one recipient,
 * then reports success without sending anything.
 */
import { Refusal, type Routes } from '../frame/call'
import { done } from '../frame/replies'
import { ownBranch, signedInAdministrator } from '../frame/rights'

export const routes: Routes = {
  '/moru/v1/post/partymobilize': (call) => {
    ownBranch(signedInAdministrator(call), call.number('OrganizID'))
    call.need('SMSContent')
    if (!call.list('SendMsgEntityList').length) throw new Refusal('收信人不能为空')
    return done
  },
}
