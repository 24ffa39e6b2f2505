import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { PageWindow } from '@/runtime/window'
import { useDuesEndpoints } from './endpoints'

/** Asks for a page of one member's registrations. */
export function useMemberRegistrations() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { PARTYMEMBER_PAYMENT_LIST_API } = useDuesEndpoints()
  return (PartyMemberID: number | undefined, PageIndex: number) =>
    getWrapped(PARTYMEMBER_PAYMENT_LIST_API, {
      Token,
      DataTypeID: -1,
      PartyMemberID,
      PostTime: '',
      PageSize: 12,
      PageIndex,
    })
}

/** The heading of a row, or an empty text if an earlier row of the list has the same one. */
export function headingAt<Row>(rows: Row[], row: Row, headingOf: (row: Row) => string) {
  const heading = headingOf(row)
  return rows.find((other) => headingOf(other) === heading) === row ? heading : ''
}

const TAGS = ['tag-green', 'tag-grey', 'tag-blue', 'tag-blue', 'tag-orange', 'tag-green']

/** The colour of a payment type's tag. */
export const tagOf = (type: number) => TAGS[type] ?? 'tag-green'

/** Asks for a page of the branch's members with their dues. */
export function useDuesMembers() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { PARTYMEBER_PAYMENT_LIST_API } = useDuesEndpoints()
  return (KeyWord: string, PageSize: number, PageIndex: number) =>
    getWrapped(PARTYMEBER_PAYMENT_LIST_API, { Token, Type: 0, OrganizCode: '', KeyWord, PageSize, PageIndex })
}

/** Follows a member's name. */
export const DUES_CHANGED = '的党费标准有变化，本次未登记。请核对金额后再登记。'

/** Asks the collector before months are registered that may be registered already. */
export const booksAgain = async (win: PageWindow, text: string, title = '已经缴过') =>
  (await win.choose(`${text}继续登记将重复登记。`, title, ['不再登记', '继续登记'])) === 1
