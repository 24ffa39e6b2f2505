// The columns of a branch's news, by title. Each has a class number and an identifier.

// "党务公开"
export const _DWGK_CLASS_ID = 60
export const _IDENTIFER_DWGK = 'news_1002'

// "三会一课"
export const _IDENTIFER_SHYK = 'news_1003'

// "两学一做"
const _LXYZ_CLASS_ID = 71
const _IDENTIFER_LXYZ = 'news_1006'

// "脱贫攻坚"
export const _TPGJ_CLASS_ID = 72
export const _IDENTIFER_TPGJ = 'news_1007'

// "学党章党规"
export const _XDZDG_CLASS_ID = 73
export const _IDENTIFER_XDZDG = 'news_1013'

// "学系列讲话"
const _XXLJH_CLASS_ID = 74
export const _IDENTIFER_XXLJH = 'news_1014'

// "做合格党员"
const _ZHGDY_CLASS_ID = 75
export const _IDENTIFER_ZHGDY = 'news_1015'

// "改革攻坚"
const _GGJXS_CLASS_ID = 76
export const _IDENTIFER_GGJXS = 'news_1008'

// "基层畅联"
const _JCCL_CLASS_ID = 77
export const _IDENTIFER_JCCL = 'news_1009'

// "村情村貌"
const _CQCM_CLASS_ID = 78
export const _IDENTIFER_CQCM = 'news_1010'

// "结对帮扶到村到户"
const _DCDH_CLASS_ID = 79
export const _IDENTIFER_DCDH = 'news_1011'

// "脱贫攻坚资讯"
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
