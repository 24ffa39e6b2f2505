// Class numbers of the party school's columns

/** All books, by class */
export const WSY_BOOK_CLASS_ID = 2209
/** The books on the school's home page and in the ranking */
export const WSY_BOOK_NEWS = 2281
/** All journals, by class */
export const WSY_JOURNAL_CLASS_ID = 1245
/** "先锋课堂" */
export const WDK_XFKT_CLASS_ID = 2296
/** "两学一做" */
export const WDK_LXYZ_CLASS_ID = 2297
/** "十九大精神" */
export const WDK_SJD_CLASS_ID = 2344
/** "党务知识" */
export const WDK_DWZS_CLASS_ID = 1927
