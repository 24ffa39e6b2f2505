/** Storage key: which of the head teacher's entries was opened. */
export const TRAIN_CURRENT_TYPE = 'train_current_type'
export const PLANNING = '0'
export const STATISTICS = '1'

export const PAGE_SIZE = 10
