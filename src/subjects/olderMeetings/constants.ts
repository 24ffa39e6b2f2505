// The two kinds of notices and minutes, by name and by `NoticeType`.
export const MEETING = '三会一课'
export const THEME_DAY = '主题党日'
export const MEETING_TYPE = 20
export const THEME_DAY_TYPE = 1101

export const OPTYPE_THEME_DAY = 'moru_message_themeof_party_day'

/** The type of minutes when neither the service nor the user names another. */
export const COMMITTEE = { ID: 1, TypeName: '党支部委员会议' }

/** Separates the names of those who attended. */
export const BETWEEN_NAMES = '、'

/** The map service's categories of places where a meeting may be held. */
export const PLACE_TYPES =
  '090100|120100|120201|120202|110000|120000|130000|140100|140101|140102|140200|140201|140300|140400|140500|140600|140700|140800|140900|141101|141102|141103|141104|141105|141200|141201|141202|141203|141204|141205|141206|141207|141300|141400|141500|150104|150200|150210|160100|160401|160600|170200|170300|170400'
