import { useDetail } from '@/components/detail'
import { usePagedList } from '@/components/pagedList'
import { reasonOf } from '@/core/messages'
import { getPartyMemberInfo } from '@/core/records'
import { NO_MORE, type StateReply, entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { dealSecretData } from '@/core/texts'
import type { Answer } from '@/runtime/request'
import type { PageWindow } from '@/runtime/window'
import { APP_TITLE, type CardKind, PUBLIC_ACCOUNT } from './constants'
import { useCardEndpoints } from './endpoints'
import { listPage } from './lists'
import type { BankCardExtras, BankCardInfo, PersonalPaymentRow } from './records'

export const masked = (number: string | undefined) => dealSecretData(number, 4)

/** The last four digits of a card, also of a masked number; nothing where they can't be read. */
export const lastDigits = (number: string | undefined) => /\d{4}$/.exec(number ?? '')?.[0]

export const extrasOf = (card: BankCardInfo): BankCardExtras => ({
  bankcard: card.BankCard,
  org_name: card.OrganizName,
  org_code: card.OrganizCode,
  card_holder_name: card.CardholderName,
  public_account: card.PublicAccount,
  public_account_name: card.PublicAccountName,
  party_member_name: card.PartyMemberName,
  type: Number(card.AccountType),
})

export const numberOf = (account: BankCardExtras) =>
  account.type === PUBLIC_ACCOUNT ? account.public_account : account.bankcard

/** Asks for the account of a kind: the member's own, or that of the branch with the code. */
export function useCardInfo() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { CARD_INFO_API } = useCardEndpoints()
  return (DataTypeID: CardKind, OrganizCode = '') =>
    getWrapped(CARD_INFO_API, { Token, OrganizCode, DataTypeID })
}

type FoundAccount =
  { item?: BankCardInfo; placeholder: string } | { ok: false; status: number; placeholder: string }

/** The account that an answer brings. Only the service's "there is none" means that: anything else is a failure. */
export function accountIn(answer: Answer<StateReply<BankCardInfo>>): FoundAccount {
  const status = answer.ok ? Number(answer.body.StateCode) : answer.status
  const item = answer.ok ? entityOf(answer.body) : undefined
  const placeholder = reasonOf(answer)
  return item || (answer.ok && status === NO_MORE)
    ? { item, placeholder }
    : { ok: false, status, placeholder }
}

/** The account that a page was opened with, or else the bound one of the kind. */
export function useAccount(extras: BankCardExtras, kind: CardKind) {
  const getCardInfo = useCardInfo()
  return useDetail<BankCardExtras>(async () => {
    if (extras.type !== undefined) return { item: { ...extras } }
    const found = accountIn(await getCardInfo(kind))
    return 'ok' in found ? found : { ...found, item: found.item && extrasOf(found.item) }
  })
}

/** The rows of the account with this number, or else of the bound one of the kind. */
export function useAccountList<Row extends object>(
  given: string | undefined | Promise<string | undefined>,
  kind: CardKind,
  ask: (number: string | undefined, index: number) => Promise<Answer<StateReply<unknown, Row>>>,
) {
  const getCardInfo = useCardInfo()
  let number: string | undefined
  return usePagedList<Row>(async (index) => {
    number ||= await given
    if (!number) {
      const found = accountIn(await getCardInfo(kind))
      if ('ok' in found) return found
      if (!found.item) return { rows: [], placeholder: found.placeholder }
      number = numberOf(extrasOf(found.item))
    }
    return listPage(await ask(number, index), { hint: ',下拉试试' })
  })
}

/** Asks for a page of the debits of one of the member's cards, the newest first. */
export function useCardPayments() {
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests({ again: true })
  const { JF_LIST_API } = useCardEndpoints()
  return (CardNumber: string | undefined, PageIndex: number) =>
    getWrapped(JF_LIST_API, {
      Token,
      PartyMemberGUID: getPartyMemberInfo()?.PartyMemberGUID,
      CardNumber,
      PostTime: '',
      PageIndex,
      PageSize: 15,
    })
}

/** Undefined when the record doesn't tell: the money may have moved. */
export const wasDebited = ({ IsSuccess = '' }: PersonalPaymentRow) =>
  IsSuccess === '' ? undefined : String(IsSuccess) === '0'

export async function offerBinding(win: PageWindow) {
  if (await win.confirm('您还未绑定缴费卡，是否现在就去绑卡？', APP_TITLE, '绑卡'))
    win.open('owner/bankcard/owner_bankcard_add_grk')
}
