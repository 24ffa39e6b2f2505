import { useRequests } from '@/core/requests'
import { entityOf } from '@/core/replies'
import { settings } from '@/core/settings'
import { download } from '@/runtime/download'
import { removeFile } from '@/runtime/files'
import { type InstallProblem, installPackage, installedVersionCode } from '@/runtime/install/installer'
import { isIOS, onMobileData } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { useShellEndpoints } from './endpoints'
import type { AppUpdateInfo } from './records'

const TITLE = '版本升级'
const PACKAGE = 'documents/update/package.zip'
const LARGEST_PACKAGE = 50 * 1024 * 1024

const REASONS: Record<InstallProblem, string> = {
  unreadable: '安装包已损坏',
  unsigned: '安装包签名无效',
  altered: '安装包内容与签名不符',
  outdated: '安装包不是更新的版本',
  full: '存储空间不足',
  unavailable: '当前浏览器不支持安装',
}

/** Updates of the app. The main screen looks for them by itself, the settings page when the user asks. */
export function useUpdates() {
  const win = useWindow()
  const { doGet } = useRequests()
  const { KIVO_CHECK_UPDATE_ANDROID_API } = useShellEndpoints()

  /** Undefined when the service can't be reached. `newer` is there only if there is an update. */
  async function askForNewer(): Promise<{ newer?: AppUpdateInfo } | undefined> {
    const { update, PROVINCE_REGION_ID } = settings()
    const VersionCode = await win.whileOpen(installedVersionCode())
    const answer = await doGet(KIVO_CHECK_UPDATE_ANDROID_API, {
      PackageName: update.PackageName,
      RegionId: PROVINCE_REGION_ID,
      VersionCode,
    })
    if (!answer.ok) return undefined
    const newest = entityOf(answer.body)
    return newest && Number(newest.versionCode) > VersionCode ? { newer: newest } : {}
  }

  const agreesTo = (text: string) => win.confirm(text, TITLE, '立即更新')

  async function offer({ description, downloadUrl }: AppUpdateInfo, otherwise: string, problemTitle: string) {
    if (!(await agreesTo(description || otherwise))) return
    if (onMobileData() && !(await agreesTo('检测到你正在使用数据流量，是否继续更新？'))) return
    win.wait('正在更新，请稍候...')
    const loaded = await win.whileOpen(
      download(downloadUrl, PACKAGE, win, { retries: 1, limit: LARGEST_PACKAGE }),
    )
    if (!loaded.ok) {
      win.doneWaiting()
      const reason = loaded.reason === 'full' ? REASONS.full : '请稍后重试...'
      return win.alert(`应用更新失败！${reason}`, '提示')
    }
    win.wait('正在安装...')
    const installed = await win.whileOpen(installPackage(loaded.path, settings().update.publicKey))
    win.doneWaiting()
    void removeFile(loaded.path)
    if (!installed.ok) await win.alert(`应用更新失败！\n${REASONS[installed.reason]}`, problemTitle)
  }

  /** The check on the main screen. It tells the user only of an update, not of a failure. */
  async function checkUpdateInfo() {
    if (isIOS()) return
    const found = await askForNewer()
    // The answer comes some seconds after the start. Meanwhile the user may be installing the update in the settings.
    if (found?.newer && !win.isOpen('owner/owner_setting')) await offer(found.newer, '有新版本更新~', '提示')
  }

  async function checkByHand() {
    win.wait('正在检查新版本...')
    const found = await askForNewer()
    win.doneWaiting()
    if (found?.newer) return offer(found.newer, '有新版本更新', '')
    if (found) await win.alert('已经是最新版本', TITLE)
  }

  return { checkUpdateInfo, checkByHand }
}
