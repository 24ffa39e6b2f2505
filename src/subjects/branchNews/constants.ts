// The columns of a branch's news: each has a class number and an identifier.

// Party-affairs openness
export const _DWGK_CLASS_ID = 60
export const _IDENTIFER_DWGK = 'news_1002'

// Three meetings and one lesson
export const _IDENTIFER_SHYK = 'news_1003'

// Two studies one action
const _LXYZ_CLASS_ID = 71
const _IDENTIFER_LXYZ = 'news_1006'

// Poverty alleviation
export const _TPGJ_CLASS_ID = 72
export const _IDENTIFER_TPGJ = 'news_1007'

// Study the constitution and rules
export const _XDZDG_CLASS_ID = 73
export const _IDENTIFER_XDZDG = 'news_1013'

// Study the series of speeches
const _XXLJH_CLASS_ID = 74
export const _IDENTIFER_XXLJH = 'news_1014'

// Be a qualified member
const _ZHGDY_CLASS_ID = 75
export const _IDENTIFER_ZHGDY = 'news_1015'

// Reform in progress
const _GGJXS_CLASS_ID = 76
export const _IDENTIFER_GGJXS = 'news_1008'

// Grass-roots link
const _JCCL_CLASS_ID = 77
export const _IDENTIFER_JCCL = 'news_1009'

// Village conditions
const _CQCM_CLASS_ID = 78
export const _IDENTIFER_CQCM = 'news_1010'

// Paired assistance to village and household
const _DCDH_CLASS_ID = 79
export const _IDENTIFER_DCDH = 'news_1011'

// Poverty-alleviation news
const _TPGJZX_CLASS_ID = 80
export const _IDENTIFER_TPGJZX = 'news_1012'

const CLASSES: Record<string, number> = {
  [_IDENTIFER_LXYZ]: _LXYZ_CLASS_ID,
  [_IDENTIFER_TPGJ]: _TPGJ_CLASS_ID,
  [_IDENTIFER_XDZDG]: _XDZDG_CLASS_ID,
  [_IDENTIFER_XXLJH]: _XXLJH_CLASS_ID,
  [_IDENTIFER_ZHGDY]: _ZHGDY_CLASS_ID,
  [_IDENTIFER_GGJXS]: _GGJXS_CLASS_ID,
  [_IDENTIFER_JCCL]: _JCCL_CLASS_ID,
  [_IDENTIFER_CQCM]: _CQCM_CLASS_ID,
  [_IDENTIFER_DCDH]: _DCDH_CLASS_ID,
  [_IDENTIFER_TPGJZX]: _TPGJZX_CLASS_ID,
}

/** Openness and minutes share a class. */
export const classOf = (identifer: string) => CLASSES[identifer] ?? _DWGK_CLASS_ID
