import { useAction } from '@/components/action'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { Address } from '@/runtime/address'
import type { Fields } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { NO_PLACE } from '@/subjects/meetings/constants'
import { useMeetingEndpoints } from '@/subjects/meetings/endpoints'
import { noticeGuid } from './rules'

export const NO_PLACE_CHOSEN = '获取位置失败，请稍后再试！'

/** Returns the function that signs in the user, or the given member, without a place. */
export function useSignIn(
  address: Address<StateReply>,
  NoticeGuid: string,
  signed: (who?: string) => unknown,
) {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  return useAction<StateReply, [who?: string]>({
    waiting: '签到中...',
    send: (who?: string) =>
      getWrapped(address, { Token, NoticeGuid, ...(who && { PartyMemberGuid: who }), ...NO_PLACE }),
    successInfo: '成功',
    done: (_reply, who) => signed(who),
  }).run
}

/**
 * Returns the function that signs in at the chosen place. Its input is the text of a meeting's QR code.
 * The place picker closes even after a failure.
 */
export function usePlaceSignIn(chosen: () => Fields | undefined) {
  const win = useWindow()
  const { bases, LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { MEETING_SINGIN_URL_V2 } = useMeetingEndpoints()
  return useAction({
    checks: (info: string) => [[!chosen() || !info, NO_PLACE_CHOSEN]],
    waiting: '',
    send: (info: string) =>
      postJson(MEETING_SINGIN_URL_V2, {
        Token,
        NoticeGuid: noticeGuid(bases.QRCODE_PR_BF, info),
        ...chosen(),
      }),
    done() {
      win.open('public/meeting_sign_in_success')
      win.after(500, win.leave)
    },
    async failed(text, reply) {
      await win.alert(reply ? text : '签到失败，请重新签到!')
      win.leave()
    },
  }).run
}
