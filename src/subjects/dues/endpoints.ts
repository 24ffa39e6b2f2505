/*
 * Gives each dues request its address and the type of its reply, so that a caller gets typed rows
 * or a typed entity from the endpoint it names. All addresses are built from GUDO_API_URL by two
 * helpers, and several names may share one address where pages ask the same thing.
 */
import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'
import type {
  CollectionTraceRow,
  DuesMember,
  DuesMonthStatistics,
  DuesMonthTotal,
  DuesRegistrationRecord,
  DuesTotals,
  DuesYearMemberTotal,
  UnpaidDuesMember,
} from './records'

export const useDuesEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  // The path goes straight under `/moru/`, so it must bring its own version and verb, as in
  // `v2/post/…`.
  const one = <One = unknown>(path: string) => at<StateReply<One>>(GUDO_API_URL, `/moru/${path}?format=json`)
  // Adds `v1/get/` itself: a list of another version can't go through here. The row type is the
  // second parameter of StateReply.
  const many = <Row>(path: string) =>
    at<StateReply<unknown, Row>>(GUDO_API_URL, `/moru/v1/get/${path}?format=json`)

  const members = many<DuesMember>('partymember/reservepartymember/list')
  const registrations = many<DuesRegistrationRecord>('partymember/payment/register/list')
  // One address under two names, so a change here reaches the callers of both.
  const deletion = one('v1/delete/partymember/payment/register')
  return {
    // Payments and registrations
    JF_API: one('v1/post/partymember/bank/payment'),
    REGISTER_API: one('v1/post/partymember/payment/register'),
    REGISTER_API_V2: one('v2/post/partymember/payment/register'),
    DELETE_PARTY_PAYMENT_API: deletion,
    DELETE_FEE_APP: deletion,
    NOT_PAYMENT_API: many<UnpaidDuesMember>('partymember/unpaid/dues/list'),
    PARTYMEBER_PAYMENT_LIST_API: members,
    MEMBER_PROFILE_API: members,
    PARTYMEMBER_PAYMENT_LIST_API: many<DuesRegistrationRecord>('personal/partymember/payment/register/list'),
    PARTY_PAYMENT_LIST_API: registrations,
    FEE_PAYMENT_API: registrations,

    // Collection and statistics
    GJ_CARD_API: many<CollectionTraceRow>('bank/trace/list'),
    DUES_COLLOTION_API: one<DuesTotals>('v2/get/party/membership/dues/collection'),
    PAYMENT_ENTITY_API: many<DuesRegistrationRecord>('partymember/month/list'),
    PAYMENT_MONTH_STATIST_API: many<DuesMonthTotal>('partymember/paid/dues/month/list'),
    STATISTICS_MONTH_API: many<DuesMonthStatistics>('payment/month/statistics'),
    STATISTICS_YEAR_API: many<DuesYearMemberTotal>('payment/year/record/list'),
  }
})
