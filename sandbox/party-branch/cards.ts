/*
 * Handles the bank side of party dues: the branch's collection account, the member's own payment
 * card, and payments from one to the other. Collection accounts are kept by branch id and payment
 * cards by member guid, both per world. Binding a card takes two calls, askForCode to send a code
 * and confirmedCard to check it. A payment needs a bound card, and the transfer it records then
 * appears in the branch's statement.
 */
import { IdentityCodeValid } from '@/core/checks'
import { getDate } from '@/core/dates'
import { NO_MORE } from '@/core/replies'
import { Refusal, type Call, type Routes } from '../frame/call'
import { encipher } from '../frame/cipher'
import { done, flag, one, pageOrNoMore } from '../frame/replies'
import { allow, signedInBookkeeper, signedInCollector, signedInMember } from '../frame/rights'
import { timeText } from '../frame/times'
import { useBranches } from '../seed/branches'
import { fenOf, useAccounts, useRegistrations, useTransfers, yuan, type Account } from '../seed/dues'
import type { MemberPerson } from '../seed/people'
import { checkCode, sendCode } from '../user-centre/sms'

const branchId = ({ member }: MemberPerson) => member.branch.OrganizID
const collectionOf = (call: Call, me: MemberPerson) => useAccounts(call.world).collection.get(branchId(me))
/**
 * Takes the date part and drops its dashes, so a text beginning 2024-03-05 becomes 20240305.
 */
const bankDate = (time: number) => timeText(time).slice(0, 10).replaceAll('-', '')

/**
 * An account with a name is a public one: its number goes into PublicAccount and BankCard stays
 * empty. Without a name it is the other way round. The organisation is taken from the person
 * asking, the holder's details from the account.
 */
const cardInfo = ({ member }: MemberPerson, { holder, number, name }: Account, AccountType: number) => ({
  PartyMemberGUID: holder.guid,
  PartyMemberName: holder.name,
  IDCard: encipher(holder.identityNumber),
  BankCard: name ? '' : number,
  CardholderName: holder.name,
  OrganizCode: member.branch.OrganizCode,
  OrganizName: member.branch.OrganizName,
  PublicAccount: name ? number : '',
  PublicAccountName: name ?? '',
  AccountType,
})

/**
 * The sent number must both pass the validity check and equal the holder's own.
 */
function checkHolder(call: Call, holder: MemberPerson) {
  if (!IdentityCodeValid(call.text('IDCard')) || call.text('IDCard') !== holder.identityNumber)
    throw new Refusal('身份证号与持卡人不符')
}

/**
 * Accepts 16 to 19 digits without spaces, and returns the number so that callers store exactly
 * what was checked.
 */
function checkedCard(call: Call, me: MemberPerson) {
  if (!/^\d{16,19}$/.test(call.text('BankCard'))) throw new Refusal('银行卡号不正确')
  checkHolder(call, me)
  return call.text('BankCard')
}

/**
 * The code is sent only once the card and identity numbers pass, so a mistyped form costs no
 * message.
 */
function askForCode(call: Call, me: MemberPerson) {
  checkedCard(call, me)
  sendCode(call.world, me.mobile, 'BANKCARD')
  return done
}

/**
 * The card and identity number are checked again after the code, because this is a separate call
 * whose fields may differ from those sent with askForCode.
 */
function confirmedCard(call: Call, me: MemberPerson) {
  checkCode(call.world, me.mobile, call.text('ValidateCode'))
  return checkedCard(call, me)
}

/**
 * A branch has one collection account at most. An existing one is never overwritten here; it has
 * to be unbound first.
 */
function bindCollection(call: Call, account: Account) {
  if (collectionOf(call, account.holder)) throw new Refusal('支部已绑定归集账户，请先解绑')
  useAccounts(call.world).collection.set(branchId(account.holder), account)
  return done
}

function unbindCollection(call: Call) {
  const me = signedInCollector(call)
  const account = collectionOf(call, me)
  if (!account) throw new Refusal('支部未绑定归集账户')
  // Identity is compared with the account's holder, not the caller. A public account has a name
  // and skips this check.
  if (!account.name) checkHolder(call, account.holder)
  useAccounts(call.world).collection.delete(branchId(me))
  return done
}

/**
 * A transfer's Status depends on whether some registration carries its id as trace; register in
 * dues.ts takes that trace from the PaymentID it is sent.
 */
function statement(call: Call) {
  const me = signedInBookkeeper(call)
  const rows = useTransfers(call.world).filter((one) => one.branchId === branchId(me))
  return pageOrNoMore(
    call,
    rows.map(({ id, party, fen, remark, time }) => ({
      TraceID: id,
      DFName: party,
      AMT: yuan(fen),
      TranMsg: remark,
      BankRemark: remark,
      TranDate: bankDate(time),
      TranTime: getDate(time),
      Status: String(flag(useRegistrations(call.world).some(({ trace }) => trace === id))),
    })),
  )
}

export const routes: Routes = {
  '/moru/v1/get/binding/bankcard/info': (call) => {
    const me = signedInMember(call)
    const number = useAccounts(call.world).payment.get(me.guid)
    const collection = collectionOf(call, me)
    // DataTypeID 0 asks for the branch's collection account, any other value for the caller's own
    // payment card.
    if (call.number('DataTypeID') === 0) {
      if (!collection) throw new Refusal('支部未绑定归集卡', NO_MORE)
      return one(cardInfo(me, collection, flag(!!collection.name)))
    }
    if (!number) throw new Refusal('未绑定缴费卡', NO_MORE)
    // The payment card is presented as an account held by the caller, with type 2 and no name, so
    // the number lands in BankCard.
    return one(cardInfo(me, { holder: me, number }, 2))
  },

  '/moru/v1/post/party/binding/card/check': (call) => askForCode(call, signedInCollector(call)),
  '/moru/v1/post/party/binding/card': (call) => {
    const holder = signedInCollector(call)
    // The arguments are worked out first, so a wrong code or card is refused before an existing
    // binding is.
    return bindCollection(call, { holder, number: confirmedCard(call, holder) })
  },
  '/moru/v1/post/party/binding/public/account': (call) => {
    call.need('PublicAccount', 'PublicAccountName')
    const [number, name] = [call.text('PublicAccount'), call.text('PublicAccountName')]
    return bindCollection(call, { holder: signedInCollector(call), number, name })
  },
  '/moru/v1/delete/party/force/unbundling/card': unbindCollection,
  '/moru/v1/put/party/unbinding/public/account': unbindCollection,

  '/moru/v1/post/partymember/payment/card/binding/query': (call) => askForCode(call, signedInMember(call)),
  '/moru/v1/post/party/payment/card/binding/card': (call) => {
    const me = signedInMember(call)
    // Binding again replaces the former card without unbinding, unlike the collection account.
    useAccounts(call.world).payment.set(me.guid, confirmedCard(call, me))
    return done
  },
  '/moru/v1/delete/partymember/unbinding/card': (call) => {
    const me = signedInMember(call)
    const { payment } = useAccounts(call.world)
    if (payment.get(me.guid) !== checkedCard(call, me)) throw new Refusal('该卡未绑定')
    payment.delete(me.guid)
    return done
  },

  '/moru/v1/post/partymember/bank/payment': (call) => {
    const me = signedInMember(call)
    // A missing entity becomes an empty object, so that reading its fields below does not throw.
    const order = (call.value('RequestPaymentEntity') ?? {}) as Record<string, string>
    const card = useAccounts(call.world).payment.get(me.guid)
    const fen = fenOf(order.PaymentAmount)
    if (!card || card !== order.PaymentCard) throw new Refusal('缴费卡未绑定')
    if (collectionOf(call, me)?.number !== order.CollectCard) throw new Refusal('归集账户不正确')
    // Written as a negation so that NaN is refused along with zero and negative amounts.
    if (!(fen > 0)) throw new Refusal('缴费金额不正确')
    // Amounts are in fen, so the limit is 5,000 yuan, and exactly that sum still passes.
    if (fen > 500_000) throw new Refusal('银行卡余额不足')
    const transfers = useTransfers(call.world)
    // Ids follow the length of the list: T101 for the first transfer, T104 when three exist. They
    // stay unique only as long as transfers are not removed.
    const [id, remark] = [`T${101 + transfers.length}`, order.SelfRemark ?? '']
    transfers.unshift({
      id,
      branchId: branchId(me),
      party: me.name,
      fen,
      remark,
      time: call.world.now(),
      payer: me.guid,
      card,
    })
    return done
  },
  '/moru/v1/get/personal/partymember/payment/amount/list': (call) => {
    const { guid } = signedInMember(call)
    // Both payer and card must match, so payments made with an earlier card appear only under that
    // card's number.
    const rows = useTransfers(call.world).filter(
      ({ payer, card }) => payer === guid && card === call.text('CardNumber'),
    )
    return pageOrNoMore(
      call,
      rows.map(({ time, remark, fen }) => ({
        TransferDate: bankDate(time),
        SelfRemark: remark,
        PaymentAmount: yuan(fen),
        IsSuccess: 0,
      })),
    )
  },
  '/moru/v1/get/bankcard/record/list': statement,
  '/moru/v1/get/bank/trace/list': statement,

  '/superiors': (call) => {
    allow(call, 'SUPERIOR_LIST_TOKEN')
    const all = useBranches(call.world)
    const own = all.find(({ OrganizID }) => OrganizID === call.number('OrgID'))
    // Branches above are those whose code is a prefix of this one's: for 0010203, both 001 and
    // 00102 match. The result is in reverse of the stored order. An unknown OrgID leaves own
    // undefined, and nothing matches.
    const above = all.filter((one) => one !== own && own?.OrganizCode.startsWith(one.OrganizCode)).reverse()
    const OrganizEntityList = above.map((one) => ({
      ID: one.OrganizID,
      OrgCode: one.OrganizCode,
      OrgName: one.OrganizName,
    }))
    return { ...done, OrganizEntityList }
  },
  '/moru/v1/get/party/bank/mark/query': (call) => {
    signedInMember(call)
    return done
  },
}
