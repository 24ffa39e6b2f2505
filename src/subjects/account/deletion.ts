/*
 * Leads the user from a warning through a proof of identity to the request that deletes the
 * account. Declining the warning or failing the proof ends it before anything is sent. The role
 * decides which back end is asked, and the password from the proof serves both: as a hint how the
 * user proved themselves, or as part of the request.
 */
import { useAction } from '@/components/action'
import { encryptByAES } from '@/core/cipher'
import { getDate } from '@/core/dates'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { phone } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useAccountEndpoints } from './endpoints'
import { type ProofTexts, useAccountProof } from './proof'
import { endSession } from './session'
import { openFreshMainScreen } from './windows'

const WARNING = '一旦确定注销，原账户信息数据均不予保留，也将无法恢复。由此引发的后果，我方不进行负责。'

/**
 * `prove` shows the first text when a password is stored, otherwise the other two in turn.
 */
const TEXTS: ProofTexts = {
  password: '用户注销前需要验证你的登录密码',
  phone: '用户注销前需要验证你当前的手机号',
  code: '账户注销前需要验证你当前的手机号',
}

/** Describes the phone: the user centre stores this with the deletion. */
function doEncryptInfo(byPassword: boolean) {
  const { id, model, vendor, osName, osVersion } = phone.device()
  return encryptByAES(
    JSON.stringify({
      DeviceUUID: id,
      Latitude: '',
      Longitude: '',
      SoftVersion: phone.appVersion,
      Time: getDate(Date.now()),
      DeviceModel: model,
      DeviceVendor: vendor,
      NetWorkInfo: '',
      OsName: osName,
      OsVersion: osVersion,
      Remark: `通过${byPassword ? '账号密码' : '手机短信验证码'}进行的账号注销操作`,
    }),
  )
}

/** Deletes the account, once the user has proved that it is theirs. The phone's data stays if the service refuses. */
export function useAccountDeletion(prove: ReturnType<typeof useAccountProof>) {
  const win = useWindow()
  const { doPost } = useRequests()
  const { LOGIN_TOKEN } = useServices()
  const { LOGOFF_URL, KIVO_DELETE_USER_API } = useAccountEndpoints()

  // The user centre only deletes the accounts of party members.
  const doDelUser = useAction({
    waiting: '',
    // After a proof by code `password` is empty: the device description then names the SMS code as
    // the way, and the visitors' service gets the empty string.
    send: (password: string) =>
      isPartyer()
        ? doPost(LOGOFF_URL, { Token: LOGIN_TOKEN, DeviceInfo: doEncryptInfo(!!password) })
        : doPost(KIVO_DELETE_USER_API, { guid: getUserEntity()?.EntityT.Guid, password }),
    done() {
      win.toast('注销成功')
      // Comes before the main screen opens, so that this one no longer finds the deleted user's
      // records.
      endSession()
      openFreshMainScreen(win)
    },
  })

  return async function startDeleteSelf() {
    if (!(await win.confirm(WARNING, '重要提醒', '确认'))) return
    const proof = await prove(TEXTS)
    // The object is tested, not the password: `{ password: '' }` after a code goes on too, while
    // undefined stops here.
    if (proof) await doDelUser.run(proof.password)
  }
}
