/** The account into which the branch collects its dues. */
export const CARD_TYPE_GJK = 0
/** The card from which a member pays dues. */
export const CARD_TYPE_JFK = 1
export type CardKind = typeof CARD_TYPE_GJK | typeof CARD_TYPE_JFK

// Values of `AccountType`; 0 is a collection card.
export const PUBLIC_ACCOUNT = 1
export const PAYMENT_CARD = 2

/** In `userSecrets`: the number of the card whose payments are listed. */
export const LISTED_CARD = 'bankcard'

/** The title of the questions about cards and dues. */
export const APP_TITLE = '基沃先锋'
