/*
 * Builds the addresses for binding and unbinding cards and accounts and for listing their
 * payments, all under GUDO_API_URL and typed by the reply.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type { BankCardInfo, CardStatementRow, PersonalPaymentRow } from './records'

export const useCardEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  // Adds the common prefix and format: 'get/party/bank/mark/query' becomes
  // '/moru/v1/get/party/bank/mark/query?format=json'. One types a single record, Row the rows of a
  // list; left out, both are unknown, and their fields can't be read without narrowing.
  const v1 = <One = unknown, Row = unknown>(path: string) =>
    at<StateReply<One, Row>>(GUDO_API_URL, `/moru/v1/${path}?format=json`)
  return {
    CARD_INFO_API: v1<BankCardInfo>('get/binding/bankcard/info'),
    CARD_SELF_GETCODE_API: v1('post/partymember/payment/card/binding/query'),
    CARD_SELF_BIND_API: v1('post/party/payment/card/binding/card'),
    CARD_SELF_UNBIND_API: v1('delete/partymember/unbinding/card'),
    CARD_PARTY_GETCODE_API: v1('post/party/binding/card/check'),
    CARD_PARTY_BIND_API: v1('post/party/binding/card'),
    CARD_UNBIND_API: v1('delete/party/force/unbundling/card'),
    PUBLIC_COUNT_BIND_API: v1('post/party/binding/public/account'),
    PUBLIC_COUNT_UNBIND_API: v1('put/party/unbinding/public/account'),
    CARD_FLOW_WATER_API: v1<unknown, CardStatementRow>('get/bankcard/record/list'),
    JF_LIST_API: v1<unknown, PersonalPaymentRow>('get/personal/partymember/payment/amount/list'),
    PARENT_COUNT_INFO_API: v1('get/party/bank/mark/query'),
  }
})
