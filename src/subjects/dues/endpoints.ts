import { at } from '@/runtime/address'
import { defineEndpoints } from '@/core/endpoints'
import type { StateReply } from '@/core/replies'

export const useDuesEndpoints = defineEndpoints(({ GUDO_API_URL }) => {
  const PARTYMEBER_PAYMENT_LIST_API = at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/partymember/reservepartymember/list?format=json',
  )
  const PARTY_PAYMENT_LIST_API = at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/get/partymember/payment/register/list?format=json',
  )
  const DELETE_PARTY_PAYMENT_API = at<StateReply>(
    GUDO_API_URL,
    '/moru/v1/delete/partymember/payment/register?format=json',
  )
  return {
    // Payments and registrations
    JF_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partymember/bank/payment?format=json'),
    JF_LIST_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/get/personal/partymember/payment/amount/list?format=json',
    ),
    PARTYMEBER_PAYMENT_LIST_API,
    MEMBER_PROFILE_API: PARTYMEBER_PAYMENT_LIST_API,
    PARTYMEMBER_PAYMENT_LIST_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/get/personal/partymember/payment/register/list?format=json',
    ),
    PARTY_PAYMENT_LIST_API,
    FEE_PAYMENT_API: PARTY_PAYMENT_LIST_API,
    DELETE_PARTY_PAYMENT_API,
    DELETE_FEE_APP: DELETE_PARTY_PAYMENT_API,
    NOT_PAYMENT_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/partymember/unpaid/dues/list?format=json'),
    REGISTER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/partymember/payment/register?format=json'),
    REGISTER_API_V2: at<StateReply>(GUDO_API_URL, '/moru/v2/post/partymember/payment/register?format=json'),

    // Collection and statistics
    DUES_COLLOTION_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v2/get/party/membership/dues/collection?format=json',
    ),
    PAYMENT_MONTH_STATIST_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/get/partymember/paid/dues/month/list?format=json',
    ),
    PAYMENT_ENTITY_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/partymember/month/list?format=json'),
    STATISTICS_MONTH_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/payment/month/statistics?format=json'),
    STATISTICS_YEAR_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/payment/year/record/list?format=json'),

    // Bank cards
    PARENT_COUNT_INFO_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/party/bank/mark/query?format=json'),
    CARD_INFO_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/binding/bankcard/info?format=json'),
    CARD_SELF_GETCODE_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/post/partymember/payment/card/binding/query?format=json',
    ),
    CARD_SELF_BIND_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/post/party/payment/card/binding/card?format=json',
    ),
    CARD_SELF_UNBIND_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/delete/partymember/unbinding/card?format=json',
    ),
    CARD_PARTY_GETCODE_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/post/party/binding/card/check?format=json',
    ),
    CARD_PARTY_BIND_API: at<StateReply>(GUDO_API_URL, '/moru/v1/post/party/binding/card?format=json'),
    CARD_UNBIND_API: at<StateReply>(GUDO_API_URL, '/moru/v1/delete/party/force/unbundling/card?format=json'),
    PUBLIC_COUNT_BIND_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/post/party/binding/public/account?format=json',
    ),
    PUBLIC_COUNT_UNBIND_API: at<StateReply>(
      GUDO_API_URL,
      '/moru/v1/put/party/unbinding/public/account?format=json',
    ),
    CARD_FLOW_WATER_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/bankcard/record/list?format=json'),
    GJ_CARD_API: at<StateReply>(GUDO_API_URL, '/moru/v1/get/bank/trace/list?format=json'),
  }
})
