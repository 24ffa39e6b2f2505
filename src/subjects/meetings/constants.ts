/** In a sign-in code, the text between the site's address and the meeting's GUID. */
export const SHYK_QR_FLAG = '?shykrandom='
/** The prefix of the oldest sign-in codes; the meeting's GUID follows. */
export const SHYK_QRCODE_PR = 'SHYKQRCODEPR*&'

/** The place fields of a sign-in for which no place was chosen. */
export const NO_PLACE = {
  SignRegionId: '',
  SignRegionName: '',
  SignPosition: '',
  SignAddress: '',
  Longitude: '',
  Latitude: '',
  AdCode: '',
  DistrictName: '',
}

/** The `Optype` of meetings at the older notice service. */
export const OPTYPE_METTINGS = 'moru_meetings'

/** `templates` are the posters of a type; a new notice gets the first. */
export const MEETING_TYPES = [
  { value: '101', text: '支部委员会', templates: ['shyk-mb7', 'shyk-mb8'] },
  { value: '102', text: '党小组会', templates: ['shyk-mb3', 'shyk-mb4'] },
  { value: '103', text: '支部党员大会', templates: ['shyk-mb5', 'shyk-mb6'] },
  { value: '104', text: '党课', templates: ['shyk-mb1', 'shyk-mb2'] },
]

export const LECTURE_TYPES = [
  { value: '1', text: '现场讲授' },
  { value: '2', text: '观看视频' },
  { value: '3', text: '实地观摩' },
  { value: '4', text: '其他' },
]

// Storage keys of the filters chosen in a header. Tabs that are opened later read them.
export const CURRENT_SHYK_TYPE = 'CURRENT_SHYK_TYPE'
export const CURRENT_SHYK_BRANCH = 'CURRENT_SHYK_BRANCH'

/** The storage key of a draft; the meeting's GUID follows. */
export const MINUTES_DRAFT = 'user_cache_shyk_summary_draft_'
