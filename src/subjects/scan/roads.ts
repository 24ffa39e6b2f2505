import { MAY_HAVE_ARRIVED, REFUSED, failureText } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { type StateReply, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin, isPartyer } from '@/core/roles'
import { useServices } from '@/core/services'
import { type Address, isWebAddress } from '@/runtime/address'
import { noteChange } from '@/runtime/changes'
import { phone } from '@/runtime/phone'
import { type Answer, mayHaveArrived } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { lookForBranch, renewMember } from '@/subjects/account/ownMember'
import { awaitRenewal } from '@/subjects/account/renewal'
import { closeBehind, openSignIn } from '@/subjects/account/windows'
import { NO_PLACE } from '@/subjects/meetings/constants'
import { useMeetingEndpoints } from '@/subjects/meetings/endpoints'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { MEETING_SIGN_IN, usePointsTasks } from '@/subjects/points/tasks'
import { readScanned } from './scanned'

const NO_MEETING = '对不起，您没有权限参加此次会议！'

/** Milliseconds that a scanned code waits for a sign-in that is just being renewed. */
const PATIENCE = 3000

/** Why a scan came to nothing. Some refusals come under the code of success. `failure` is for what never arrived. */
function refusalIn(answer: Answer<StateReply>, failure: string) {
  if (answer.ok) return answer.body.StateInfo || REFUSED
  return mayHaveArrived(answer) ? MAY_HAVE_ARRIVED : failure
}

/** What happens with each kind of scanned text, and when the scanner closes. */
export function useScanRoads() {
  const win = useWindow()
  const { bases, LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const { SHKY_SININ_API, meetingSignIn } = useMeetingEndpoints()
  const { PARTY_FLOATING_MEMBER_API } = useMemberEndpoints()
  const { forPoints } = usePointsTasks()

  const handler = bases.SCAN_URL && `${bases.SCAN_URL}/qrcode/deal`
  const { id: deviceId } = phone.device()
  let longitude = ''
  let latitude = ''
  void win.whileOpen(phone.position()).then((position) => {
    if (!position.ok) return
    longitude = String(position.longitude)
    latitude = String(position.latitude)
  })

  /** Nothing renews a token that stands in an address, so a member's own record is asked for first: that does. */
  async function renewal(text: string) {
    await awaitRenewal()
    if (handler && readScanned(text).kind === 'other') await renewMember(true)
  }

  async function dealResult(text: string) {
    win.wait()
    await win.whileOpen(Promise.race([renewal(text), win.sleep(PATIENCE)]))
    win.doneWaiting()
    const scanned = readScanned(text)
    switch (scanned.kind) {
      case 'console':
        return openConsole(text)
      case 'meeting':
        return isPartyer() ? registrationv1(scanned.Guid) : refuseStranger()
      case 'olderMeeting':
        return isPartyer() ? registration(scanned.NoticeGuid) : refuseStranger()
      case 'member':
        return isPartyAdmin() ? partyfloatingmember(scanned) : refuse('对不起，您没有权限！')
      case 'other':
        return openWebview(text)
    }
  }

  async function refuse(text: string) {
    await win.alert(text)
    win.close()
  }

  function refuseStranger() {
    void lookForBranch()
    return refuse(NO_MEETING)
  }

  function openConsole(result: string) {
    if (getUserEntity()?.Token) win.open('public/moru_wsdzb_login', { result })
    else openSignIn(win)
    closeBehind(win)
    // A user who comes back early would have the same code read again, so the scanner closes then too.
    win.onShown(() => win.close())
  }

  /** Passes any other code on to the platform's own handler. */
  function openWebview(text: string) {
    if (handler) {
      const oldToken = getUserEntity()?.Token ?? ''
      const qrData = encodeURIComponent(encodeURIComponent(text))
      const myurl =
        `${handler}?qrData=${qrData}&token=&oldToken=${oldToken}` +
        `&longitude=${longitude}&latitude=${latitude}&deviceId=${deviceId}`
      win.open('public/webview', { mytitle: '', myurl }, { id: 'scan_webview' })
    } else if (isWebAddress(text)) {
      win.open('public/webview', { mytitle: '', myurl: text }, { id: 'scanwebview' })
    } else win.closeWithAlert(text)
  }

  const registrationv1 = (Guid: string) => signIn(SHKY_SININ_API, { Guid })
  const registration = (NoticeGuid: string) => signIn(meetingSignIn, { NoticeGuid })

  /** The pages behind the scanner look again, whatever the answer. */
  async function send(text: string, question: () => Promise<Answer<StateReply>>) {
    win.wait(text)
    const answer = await win.sending(question)
    win.doneWaiting()
    noteChange()
    return answer
  }

  async function signIn(address: Address<StateReply>, meeting: Record<string, string>) {
    const answer = await send('签到中...', () => getWrapped(address, { Token, ...meeting, ...NO_PLACE }))
    if (answer.ok && succeeded(answer.body) && answer.body.StateInfo === '成功') {
      win.open('kivo/party/shyk/signin_success', { identify: 1 })
      return forPoints(MEETING_SIGN_IN)
    }
    win.toast(refusalIn(answer, failureText()))
    win.after(1000, () => win.close())
  }

  async function partyfloatingmember(member: { IdCard: string; UserGuid: string }) {
    const { IdCard, UserGuid } = member
    const answer = await send('', () =>
      win.request(PARTY_FLOATING_MEMBER_API, { json: { Token, IdCard, UserGuid }, timeout: 0 }),
    )
    if (answer.ok && succeeded(answer.body)) return win.open('public/lddy_add_success')
    return refuse(refusalIn(answer, '操作失败，请重试!'))
  }

  return { dealResult }
}
