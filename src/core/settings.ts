import { useSettingsFile } from '@/runtime/settings'
import type { CipherSettings } from './aes'

/** What differs from deployment to deployment. The defaults in `public/settings.json` are the sandbox's. */
export interface Settings {
  /** Any page opens by its address, with extras. Only ever true in the sandbox. */
  sandbox: boolean
  /** The debug log, and the test user centre. */
  DEBUG: boolean
  /**
   * A proxy for all requests to services, and for pictures, films and sounds that don't come by https: their encoded
   * address is appended to it. Not used when empty. On the app's origin its answers need
   * `Content-Security-Policy: sandbox`, or a forwarded page can read the token.
   */
  forwarder: string
  /** Bases that paths are joined to as they are: the four `KIVO_` ones end with a slash, the others without. */
  hosts: {
    /** The user centre: sign-in, accounts, and the list of the other services. */
    BASE_COMMON_URL: string
    /** The user centre while `DEBUG` is on. */
    BASE_COMMON_TEST_URL: string
    /** The gateway to news and videos. */
    MIC_BASE_COMMON_URL: string
    /** Takes the files of notices. */
    MIC_BASE_UPLOAD_URL: string
    /** Keeps the messages of the notice centre. With its path, "/app/apiv1". */
    MESSAGE_CENTRE_URL: string
    /** The message centre while `DEBUG` is on. With its path, "/apiv1". */
    MESSAGE_CENTRE_TEST_URL: string
    /** The courseware gateway. */
    BASE_MICRO_VIDEO_URL: string
    /** The chat service and its web pages. */
    IM_INDEX_URL: string
    /** The platform's mobile site. */
    MORU_WAP_URL: string
    /** What the platform's sign-in codes begin with; the app draws such codes and knows them when it scans. */
    QRCODE_PR_BF: string
    /** The site that shows a shared theme day. */
    ZTDR_SHARE_URL: string
    /** The app's own site: the privacy policy, and the pictures and files of its news. */
    KIVO_WEB_URL: string
    /** The app's own back end: visitors, news, feedback and updates. */
    KIVO_API_URL: string
    /** Answers with the frequent questions. */
    KIVO_FAQ_API_URL: string
    /** Takes the files of study summaries. */
    KIVO_UPLOAD_FILE_URL: string
  }
  /** What services ask of the app itself where no user is named. Everybody can read this file: none is a secret. */
  tokens: {
    /** Government affairs, study columns and the reset of a password. */
    token: string
    /** The news site. */
    MORU_NEWS_TOKEN: string
    /** The home feed of those who aren't members, and the government pages' newer requests. */
    NEWS_API_MORU_TOKEN_V3: string
    /** The user centre and the rural markets. */
    USER_CENTER_TOKEN: string
    /** The gateways' `access_token`, and the party-branch service's open lists. */
    COMMON_TOKEN: string
    /** Public branch news and the files of documents; it also stands as a visitor's own token. */
    PUBLIC_TOKEN: string
    /** Goes with `KIVO_UPLOAD_FILE_URL`. */
    KIVO_TOKEN: string
    /** Goes with `outside.SUPERIOR_LIST_URL`. */
    SUPERIOR_LIST_TOKEN: string
  }
  /** Outside services that are one whole address each. */
  outside: {
    /** The remote-education platform takes what members have watched. */
    YJPT_SAVERECORD_URL: string
    /** Takes posts with pictures about problems of the app. */
    POST_URL: string
    /** Answers social-insurance queries. */
    insuranceURL: string
    /** A mobile site that shows some organisations' meetings. When it is empty, messages about these open nothing. */
    JWGLJ_WAP_URL: string
    /** Lists the organisations above a branch; it takes `SUPERIOR_LIST_TOKEN`. */
    SUPERIOR_LIST_URL: string
    /** The topics of public-opinion posts, as JSON: `{ "Topiclist": [{ "GUID", "TopicName" }] }`. */
    TOPIC_LIST_URL: string
    /** The picture of the rural homes' tile that opens all categories. */
    RURAL_CATEGORIES_IMG_URL: string
    /** Sets chat portraits: a relay that adds the administrator's signature. None are set when it is empty. */
    YTX_PROFILE_URL: string
    /** Pictures of the codes by which others get the app, on "分享APP". */
    ANDROID_IMG_URL: string
    IOS_IMG_URL: string
  }
  /** Tiles, and the service that knows places. */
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
    /** The coordinates of tiles and service. A phone's position is in WGS-84, and is converted. */
    datum: 'WGS-84' | 'GCJ-02'
    /** Where a map begins until it knows a place to show. */
    centre: { lng: number; lat: number }
  }
  /** What identity numbers are enciphered with. */
  cipher: CipherSettings
  /** How the app asks for a newer version of itself, and the key that a package must be signed with. */
  update: { PackageName: string; publicKey: string }
  /** What the tab "服务" leads to. */
  lifeServices: {
    /** Answers with the deployment's own columns. There are none when it is empty. */
    COLUMN_CUSTOMIZATION_URL: string
    /** Pages of outside parties by name. An entry whose address is empty says that it is still to come. */
    links: Record<string, string>
    /** The pictures that make up the traffic-management page. */
    trafficPictures: string[]
    /** The prefectures with the social-insurance service's own codes; the first is chosen at the start. */
    insuranceRegions: { name: string; code: string }[]
  }
  /** Names this client to the user centre. */
  SYSTEM_GUID: string
  /** Service addresses to use until the user centre tells them, in the order of its own list. */
  services: Record<string, string>
  /** The province's region code, such as "36". */
  PROVINCE_REGION_ID: string
  /** The six-digit district code of the app's own news. */
  KIVO_REGION_ID: string
  /** The district whose work rooms are listed while the phone's position isn't known. */
  HOME_DISTRICT: { province: string; city: string; district: string; adcode: string }
  /** The district that the local profile tells of. */
  PROFILE_REGION_ID: string
  /** What the organisation codes of the group company's branches begin with, such as "36.900.". */
  PERMISSION_ORG_CODE: string
  /** The party school's home offers their training classes to those who take part in one. */
  TRAINING_CARD: boolean
  /** The twelve-digit organisation code under which the notice service keeps the notices about points. */
  POINTS_NOTICE_ORG_CODE: string
  /** What the app is, in one line, for those it is shared with. */
  APP_DESCRIPTION: string
  /** Dialled for help with signing in. Texts show what follows the last hyphen. */
  SERVICE_HOTLINE: string
}

/** What a file must have to count as settings: pages would fail without these. */
export const SETTINGS_PARTS: (keyof Settings)[] = [
  'hosts',
  'tokens',
  'outside',
  'map',
  'cipher',
  'update',
  'lifeServices',
  'services',
  'HOME_DISTRICT',
]

export const settings = () => useSettingsFile<Settings>()
