import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useMemberEndpoints } from './endpoints'

/** Asks for a page of a branch's members. Without a code the service takes the user's own branch. */
export function useBranchMembers(OrganizCode = '') {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { PARTYMEBER_LIST_API } = useMemberEndpoints()

  return (PageSize: number, PageIndex = 1) =>
    getWrapped(PARTYMEBER_LIST_API, { Token, Type: 0, OrganizCode, KeyWord: '', PageSize, PageIndex })
}
