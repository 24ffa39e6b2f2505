/*
 * Sends a text message to the addressees the page was opened with and keeps a chat-like record of
 * what went out. The text runs from `typed` through the checks of `useAction`, is converted by
 * `asSent` and posted to one of two services, chosen by `fromTag`. Only a successful send adds to
 * `record` and empties the input, so a failed text stays there for another try.
 */
import { md5 } from 'js-md5'
import { reactive, ref } from 'vue'
import { useAction } from '@/components/action'
import { useRestored } from '@/components/restored'
import { useUnsaved } from '@/components/unsaved'
import { CurentTime } from '@/core/dates'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useMobilisationEndpoints } from './endpoints'
import type { Addressees } from './records'

/** The services want line breaks as `<br/>`, and the length limit counts them so. */
const asSent = (text: string) => text.replaceAll('\n', '<br/>').trim()

export function useSending({ fromTag, GroupID, PeopleCount, OrganizID, messageList = [] }: Addressees) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  const { POST_DXDY_API, POST_DXDY_ZHFW_API } = useMobilisationEndpoints()

  const typed = ref('')
  useUnsaved(() => typed.value)
  // Not their numbers themselves.
  useRestored(`sms_${md5(JSON.stringify([fromTag, GroupID, OrganizID, messageList]))}`, { typed })
  const record = reactive([{ own: false, Content: '欢迎来到短信动员', SendTime: CurentTime() }])

  const postDXDY = (SMSContent: string) =>
    postJson(POST_DXDY_API, {
      Token,
      OrganizID,
      UserID: getUserEntity()?.EntityT.Id,
      Title: '短信动员',
      SMSContent,
      SendTypeID: 1,
      SendMsgEntityList: messageList,
    })
  const postDXDYZHFW = (SMSContent: string) =>
    postJson(POST_DXDY_ZHFW_API, { Token, GroupID, SendPeopleCount: PeopleCount, SMSContent })

  const { run, busy } = useAction({
    // The length is taken after conversion, where one line break counts as five characters: 100
    // typed characters, 5 of them breaks, make 95 + 25 = 120 and still pass.
    checks: (text) => [
      [!text.trim(), '内容不能为空'],
      [asSent(text).length > 120, '最多输入120字'],
    ],
    lookIn: '收信人的手机',
    sendsEntries: true,
    send: (text: string) => (fromTag ? postDXDYZHFW : postDXDY)(asSent(text)),
    failed: (text, reply) => win.toast(reply ? text : '发布异常！'),
    done(_reply, text) {
      win.toast('发送成功!')
      record.push({ own: true, Content: text.trim(), SendTime: CurentTime() })
      typed.value = ''
    },
  })

  return { typed, record, busy, send: () => run(typed.value) }
}
