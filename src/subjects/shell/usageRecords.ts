import { type Address, at } from '@/runtime/address'
import { inChina } from '@/runtime/chinaTime'
import { type NetworkType, phone } from '@/runtime/phone'
import { type Fields, request } from '@/runtime/request'
import { getYMD } from '@/core/dates'
import { getPartyMemberInfo, getSystemUrlEntityList, getUserEntity } from '@/core/records'
import type { StateReply } from '@/core/replies'
import { isPartyer } from '@/core/roles'
import { settings } from '@/core/settings'

const NETWORKS: Record<NetworkType, string> = {
  unknown: '未知',
  none: '未连接网络',
  ethernet: '有线网络',
  wifi: 'WiFi网络',
  '2g': '2G蜂窝网络',
  '3g': '3G蜂窝网络',
  '4g': '4G蜂窝网络',
}

/** The service's own format: leading zeros in the date, but not in the time. */
function getNowFormatDate() {
  const now = Date.now()
  const { hour, minute, second } = inChina(now)
  return `${getYMD(now)} ${hour}:${minute}:${second}`
}

/** Reports a start of the app, with or without a user. Nothing waits for it. */
export const sendStartupInfo = (base: string) =>
  send(at<StateReply>(base, '/v1/post/startup'), (StartupTime) => ({ StartupTime, Type: '1' }))

/** Reports that somebody has opened the main screen. Without a user nothing is sent. */
export const sendLoginInfo = (address: Address<StateReply>) =>
  send(address, (StartupTime) => {
    const user = getUserEntity()?.EntityT
    return (
      user && {
        StartupTime,
        Type: '2',
        UserID: user.Guid,
        UserLoginTime: StartupTime,
        LoginName: user.LoginName,
        TrueName: user.TrueName,
        Mobile: user.Mobile,
        UserRegionCode: getSystemUrlEntityList()?.RegionID || settings().PROVINCE_REGION_ID,
        UserOrganizCode: isPartyer() ? getPartyMemberInfo()?.OrganizCode : '',
      }
    )
  })

/**
 * `fields` is called when the position is known: the user may have signed out since. Nothing is sent if it returns
 * nothing.
 */
async function send(address: Address<StateReply>, fields: (time: string) => Fields | undefined) {
  const position = await phone.position()
  const own = fields(getNowFormatDate())
  if (!own) return
  const { id, model, vendor, osName, osVersion, screen } = phone.device()
  const pixels = (length: number) => Math.ceil(length * screen.scale)
  const record: Fields = {
    DeviceUUID: id,
    Latitude: position.ok ? position.latitude : '',
    Longitude: position.ok ? position.longitude : '',
    SoftVersion: phone.appVersion,
    ...own,
    DeviceModel: model,
    DeviceResolution: `${pixels(screen.width)}x${pixels(screen.height)}`,
    DeviceVendor: vendor,
    NetWorkInfo: NETWORKS[phone.network()],
    OsName: osName,
    OsVersion: osVersion,
  }
  // Values that are missing in the user's record are sent as empty texts.
  const form = Object.fromEntries(Object.entries(record).map(([name, value]) => [name, value ?? '']))
  await request(address, { timeout: 0, form })
}
