import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { useBranches } from '../seed/branches'

export const routes: Routes = {
  /** An organisation, the caller's own unless one is named, and those right below it. */
  '/moru/v1/get/organiz/list': (call) => {
    const { branch } = signedInMember(call).member
    const all = useBranches(call.world)
    const asked = all.find(({ OrganizCode }) => OrganizCode === call.text('OrganizCode')) ?? branch
    return many([asked, ...all.filter(({ parentId }) => parentId === asked.OrganizID)])
  },
}
