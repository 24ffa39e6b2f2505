/*
 * Lists the organisation whose code the call gives, or the member's own branch when no code
 * matches, followed by those directly under it.
 */
import type { Call, Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { useBranches } from '../seed/branches'

/** The organisation that a member's call names; otherwise their own branch. */
export function askedOrganisation(call: Call) {
  const { branch } = signedInMember(call).member
  return useBranches(call.world).find(({ OrganizCode }) => OrganizCode === call.text('OrganizCode')) ?? branch
}

export const routes: Routes = {
  '/moru/v1/get/organiz/list': (call) => {
    const asked = askedOrganisation(call)
    // Only one level is read: an organisation whose parent is itself a child of the asked one is
    // left out.
    return many([asked, ...useBranches(call.world).filter(({ parentId }) => parentId === asked.OrganizID)])
  },
}
