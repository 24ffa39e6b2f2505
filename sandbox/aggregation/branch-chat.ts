/*
 * Gives the signed-in member a single chat group, that of their branch, with a signature derived
 * from their own guid.
 */
import type { Routes } from '../frame/call'
import { mic } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { digest } from '../seed/identifiers'

export const routes: Routes = {
  '/app/apiv1/v5/im/get/group': (call) => {
    const { guid, member } = signedInMember(call)
    return mic([
      { GroupId: `branch-${member.branch.OrganizID}`, SelfInfo: { UserSig: digest(`chat ${guid}`) } },
    ])
  },
}
