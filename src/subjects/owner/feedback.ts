import { computed, reactive } from 'vue'
import { useAction } from '@/components/action'
import { isMorbileNumber } from '@/core/checks'
import { KIVO_SITE_ID } from '@/core/constants'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { utf16toEntities, withoutBlanks } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { useOwnerEndpoints } from './endpoints'

export const FEEDBACK_LENGTH = 500

export function useFeedback() {
  const win = useWindow()
  const { doPost } = useRequests()
  const { KIVO_POST_REBACK_API } = useOwnerEndpoints()
  const user = getUserEntity()?.EntityT
  const entries = reactive({ userName: user?.TrueName ?? '', phone: user?.Mobile ?? '', content: '' })
  const displayElseWord = computed(() => FEEDBACK_LENGTH - withoutBlanks(entries.content).length)

  const post = useAction({
    checks: () => [
      [!entries.userName, '请输入反馈人姓名'],
      [!entries.phone, '请输入手机号'],
      [!isMorbileNumber(entries.phone), '请输入正确的手机号'],
      [!entries.content, '请输入反馈内容'],
      [entries.content.length > FEEDBACK_LENGTH, '反馈内容过长'],
    ],
    waiting: '',
    async send() {
      await win.sleep(2000)
      return doPost(KIVO_POST_REBACK_API, {
        siteId: KIVO_SITE_ID,
        userName: utf16toEntities(entries.userName),
        phone: entries.phone,
        newsId: '',
        content: utf16toEntities(entries.content),
      })
    },
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })

  function postMetting() {
    entries.userName = withoutBlanks(entries.userName)
    entries.phone = withoutBlanks(entries.phone)
    entries.content = withoutBlanks(entries.content)
    void post.run()
    // Only a text that was refused for its length is cut here.
    entries.content = entries.content.slice(0, FEEDBACK_LENGTH)
  }

  return { entries, displayElseWord, postMetting }
}
