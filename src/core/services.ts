/** Every base address that endpoint paths are joined to. */
export interface Bases {
  APPAPI_URL: string
  WLKT_URL: string
  JHPT_URL: string
  MORUAPI_URL: string
  GUDO_API_URL: string
  MORU_GUDO_API_URL: string
  RUTZ_API_URL: string
  SCAN_URL: string
  NEW_GADO_API_URL: string
  requestUrl: string
  BASE_COMMON_URL: string
  MIC_BASE_COMMON_URL: string
  MIC_BASE_UPLOAD_URL: string
  IM_INDEX_URL: string
  MORU_WAP_URL: string
  QRCODE_PR_BF: string
  KIVO_WEB_URL: string
  KIVO_API_URL: string
  KIVO_FAQ_API_URL: string
  KIVO_UPLOAD_FILE_URL: string
}
