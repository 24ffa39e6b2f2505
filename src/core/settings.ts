import { useSettingsFile } from '@/runtime/settings'
import type { CipherSettings } from './aes'

/** What differs from deployment to deployment. The defaults in `public/settings.json` are the sandbox's. */
export interface Settings {
  /** Any page opens by its address, with extras. Only ever true in the sandbox. */
  sandbox: boolean
  /** The debug log, and the test user centre. */
  DEBUG: boolean
  /**
   * Takes every request for a service, whose address follows it encoded. None when it is empty.
   * On the app's origin its answers need `Content-Security-Policy: sandbox`, or a forwarded page can read the token.
   */
  forwarder: string
  hosts: {
    BASE_COMMON_URL: string
    /** The user centre while `DEBUG` is on. */
    BASE_COMMON_TEST_URL: string
    MIC_BASE_COMMON_URL: string
    MIC_BASE_UPLOAD_URL: string
    MESSAGE_CENTRE_URL: string
    /** The message centre while `DEBUG` is on. */
    MESSAGE_CENTRE_TEST_URL: string
    /** The courseware gateway. */
    BASE_MICRO_VIDEO_URL: string
    IM_INDEX_URL: string
    MORU_WAP_URL: string
    QRCODE_PR_BF: string
    /** The site that shows a shared theme day. */
    ZTDR_SHARE_URL: string
    KIVO_WEB_URL: string
    KIVO_API_URL: string
    KIVO_FAQ_API_URL: string
    KIVO_UPLOAD_FILE_URL: string
  }
  tokens: {
    token: string
    MORU_NEWS_TOKEN: string
    NEWS_API_MORU_TOKEN_V3: string
    USER_CENTER_TOKEN: string
    COMMON_TOKEN: string
    PUBLIC_TOKEN: string
    KIVO_TOKEN: string
    SUPERIOR_LIST_TOKEN: string
  }
  /** Outside services that are one whole address each. */
  outside: {
    /** The remote-education platform takes what members have watched. */
    YJPT_SAVERECORD_URL: string
    /** Takes posts with pictures about problems of the app. */
    POST_URL: string
    insuranceURL: string
    /** The sector organisation's mobile site. Messages about its meetings open nothing when it is empty. */
    JWGLJ_WAP_URL: string
    /** Lists the organisations above a branch; it takes `SUPERIOR_LIST_TOKEN`. */
    SUPERIOR_LIST_URL: string
    /** The topics of public-opinion posts, as JSON: `{ "Topiclist": [{ "GUID", "TopicName" }] }`. */
    TOPIC_LIST_URL: string
    /** The picture of the rural homes' tile that opens all categories. */
    RURAL_CATEGORIES_IMG_URL: string
    /** Sets chat portraits: a relay that adds the administrator's signature. None are set when it is empty. */
    YTX_PROFILE_URL: string
    ANDROID_IMG_URL: string
    IOS_IMG_URL: string
  }
  map: {
    /** Address of a tile, with `{z}`, `{x}` and `{y}`. */
    tiles: string
    /** The least and the greatest zoom level that there are tiles of. */
    zooms: [number, number]
    /** What the tiles' owner wants written on the map. */
    credit: string
    /** Base of place search, addresses and districts, and the key that it asks for. */
    service: string
    key: string
    /** How tiles and service count. Phones count in WGS-84: their positions are converted. */
    datum: 'WGS-84' | 'GCJ-02'
    /** What a map shows until it knows better. */
    centre: { lng: number; lat: number }
  }
  /** What identity numbers are enciphered with. */
  cipher: CipherSettings
  /** How the app asks for a newer version of itself, and the key that a package must be signed with. */
  update: { PackageName: string; publicKey: string }
  lifeServices: {
    /** Answers with the deployment's own columns. There are none when it is empty. */
    COLUMN_CUSTOMIZATION_URL: string
    /** Pages of outside parties by name. An entry whose address is empty says that it is still to come. */
    links: Record<string, string>
    trafficPictures: string[]
    /** The prefectures as the social-insurance service counts them; the first is chosen at the start. */
    insuranceRegions: { name: string; code: string }[]
  }
  /** Names this client to the user centre. */
  SYSTEM_GUID: string
  /** Service addresses to go by while the user centre doesn't tell them, in the order of its own list. */
  services: Record<string, string>
  /** The province's two-digit region code. */
  PROVINCE_REGION_ID: string
  /** The six-digit district code of the app's own news. */
  KIVO_REGION_ID: string
  /** The district whose work rooms are listed while the phone's position isn't known. */
  HOME_DISTRICT: { province: string; city: string; district: string; adcode: string }
  /** The district that the local profile tells of. */
  PROFILE_REGION_ID: string
  /** The dotted organisation-code prefix of the group company's branches. */
  PERMISSION_ORG_CODE: string
  /** The party school's home offers their training classes to those who take part in one. */
  TRAINING_CARD: boolean
  /** The twelve-digit organisation code under which the notice service keeps the notices about points. */
  POINTS_NOTICE_ORG_CODE: string
  /** What the app is, in one line, for those it is shared with. */
  APP_DESCRIPTION: string
  SERVICE_HOTLINE: string
}

/** What a file must have to count as settings. */
export const SETTINGS_PARTS: (keyof Settings)[] = ['hosts', 'tokens', 'outside', 'services']

export const settings = () => useSettingsFile<Settings>()
