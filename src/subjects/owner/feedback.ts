/*
 * Runs the feedback form, with name and phone filled in from the stored user record where there is
 * one. A submission strips blanks, passes the checks and posts the texts as entities, then shows a
 * toast and closes the window. The entries are also registered for restoring under the key
 * "feedback".
 */
import { computed } from 'vue'
import { useForm } from '@/components/form'
import { useRestored } from '@/components/restored'
import { isMorbileNumber } from '@/core/checks'
import { KIVO_SITE_ID } from '@/core/constants'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { cutTo, utf16toEntities, withoutBlanks } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { useOwnerEndpoints } from './endpoints'

export const FEEDBACK_LENGTH = 500

export function useFeedback() {
  const win = useWindow()
  const { doPost } = useRequests()
  const { KIVO_POST_REBACK_API } = useOwnerEndpoints()
  const user = getUserEntity()?.EntityT

  const { entries, submit } = useForm({
    fields: { userName: user?.TrueName ?? '', phone: user?.Mobile ?? '', content: '' },
    checks: ({ userName, phone, content }) => [
      [!userName, '请输入反馈人姓名'],
      [!phone, '请输入手机号'],
      [!isMorbileNumber(phone), '请输入正确的手机号'],
      [!content, '请输入反馈内容'],
      [content.length > FEEDBACK_LENGTH, '反馈内容过长'],
    ],
    waiting: '正在提交...',
    // The length check has measured the content before this conversion, so the limit applies to
    // the typed text.
    send: ({ userName, phone, content }) =>
      doPost(KIVO_POST_REBACK_API, {
        siteId: KIVO_SITE_ID,
        userName: utf16toEntities(userName),
        phone,
        newsId: '',
        content: utf16toEntities(content),
      }),
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })
  useRestored('feedback', entries)
  // Goes below zero while the text is too long: 510 characters without blanks give -10.
  const displayElseWord = computed(() => FEEDBACK_LENGTH - withoutBlanks(entries.content).length)

  // Blanks go first, because the checks and the request read these same entries.
  function postMetting() {
    entries.userName = withoutBlanks(entries.userName)
    entries.content = withoutBlanks(entries.content)
    void submit()
    // If the text was too long, the checks have just refused it. It is cut for the next attempt.
    entries.content = cutTo(entries.content, FEEDBACK_LENGTH)
  }

  return { entries, displayElseWord, postMetting }
}
