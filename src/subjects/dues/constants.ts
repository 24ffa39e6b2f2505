// Values of `DuesPaymentType`.
export const NORMAL = 0
export const EXEMPT = 1
export const VOLUNTARY = 2
export const SUPPLEMENTARY = 4
export const PREPAID = 5

/** In the cache store: the amount that the member owes, as the payment home showed it last. */
export const AMOUNT_OWED = 'user_cache_shouldPayAmount'

/** Stands for any amount in the statistics, which show none. */
export const HIDDEN_AMOUNT = '￥--'
export const HIDDEN_TOTALS = {
  heads: ['正常缴纳', '补缴党费', '总金额'],
  rows: [[HIDDEN_AMOUNT, HIDDEN_AMOUNT, HIDDEN_AMOUNT]],
}
