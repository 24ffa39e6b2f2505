import { local } from '@/runtime/stores'
import { perWindow } from '@/runtime/window'
import { getSystemUrlEntityList, getUserEntity, readRecord } from './records'
import { settings } from './settings'

/** Under these names the stored lists hold the service addresses that the app uses. */
type ServiceKey =
  | 'appapiurl'
  | 'wlkturl'
  | 'jhpturl'
  | 'moruapiurl'
  | 'gudoapiurl'
  | 'morugudoapiurl'
  | 'rutzapiurl'
  | 'spareurl'
  | 'newgudoapiurl'

export type SystemUrlList = Partial<Record<ServiceKey, string>> & Record<string, unknown>

export const SYSTEM_URL_LIST = 'SystemUrlList'

/** The service addresses as a launch has last stored them. */
export const getSystemUrl = () => readRecord<SystemUrlList>(SYSTEM_URL_LIST)

/** Every base address that endpoint paths are joined to; empty when the stored records don't name it. */
export function readBases() {
  const { DEBUG, hosts } = settings()
  const list = getSystemUrl() ?? {}
  const own = getSystemUrlEntityList() ?? {}
  const listed = (key: ServiceKey) => list[key] || ''
  // A user's record can name party-branch services of their own. All other services are the same for everybody.
  const GUDO_API_URL = own.gudoapiurl || listed('gudoapiurl')
  return {
    APPAPI_URL: listed('appapiurl'),
    WLKT_URL: listed('wlkturl'),
    JHPT_URL: listed('jhpturl'),
    MORUAPI_URL: listed('moruapiurl'),
    GUDO_API_URL,
    MORU_GUDO_API_URL: own.morugudoapiurl || listed('morugudoapiurl'),
    RUTZ_API_URL: listed('rutzapiurl'),
    SCAN_URL: listed('spareurl'),
    NEW_GADO_API_URL: listed('newgudoapiurl'),
    /** For the work rooms. */
    requestUrl: GUDO_API_URL,
    ...hosts,
    BSASE_URL_NOTICE: DEBUG ? hosts.MESSAGE_CENTRE_TEST_URL : hosts.MESSAGE_CENTRE_URL,
    BASE_COMMON_URL: DEBUG ? hosts.BASE_COMMON_TEST_URL : hosts.BASE_COMMON_URL,
  }
}

export type Bases = ReturnType<typeof readBases>

const readServices = () => {
  const LOGIN_TOKEN = getUserEntity()?.Token
  const common = {
    access_token: settings().tokens.COMMON_TOKEN,
    Authorization: LOGIN_TOKEN,
    App_version: local.get('app_version'),
  }
  return {
    bases: readBases(),
    /** The user's token; absent while nobody is signed in. */
    LOGIN_TOKEN,
    COMMON_HEADER_GET: { 'Content-Type': 'application/x-www-form-urlencoded', ...common },
    COMMON_HEADER_POST: { 'Content-Type': 'application/json; charset=utf-8', ...common },
  }
}

/** Read once per window: an open page keeps its addresses and token when the stored ones change. */
export const useServices = perWindow(readServices)
