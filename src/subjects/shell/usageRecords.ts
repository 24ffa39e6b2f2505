import { type Address, at } from '@/runtime/address'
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

/** The form these records want: the date padded, the time not. */
function getNowFormatDate() {
  const now = new Date()
  return `${getYMD(now.getTime())} ${now.getHours()}:${now.getMinutes()}:${now.getSeconds()}`
}

/** Each start of the app is recorded, with or without a user. Nobody waits for it. */
export const sendStartupInfo = (base: string) =>
  send(at<StateReply>(base, '/v1/post/startup'), (StartupTime) => ({ StartupTime, Type: '1' }))

/** Each opening of the main screen by a signed-in user is recorded. */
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

/** `fields` looks at the stored records only when the position is known, and may find that nobody is left to record. */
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
  // Every field is there, also one that a user's record lacks.
  const form = Object.fromEntries(Object.entries(record).map(([name, value]) => [name, value ?? '']))
  await request(address, { timeout: 0, form })
}
