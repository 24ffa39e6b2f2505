import { defineComponent } from 'vue'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useChatEndpoints } from '@/subjects/chat/endpoints'
import { setUpChat } from '@/subjects/chat/setUp'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { useLeftoverPushes } from '@/subjects/notices/push'
import { useStudyLeftovers } from '@/subjects/videos/studyTime'
import { useComeback } from './comeback'
import { useShellEndpoints } from './endpoints'
import { useUpdates } from './update'
import { sendLoginInfo } from './usageRecords'

/**
 * Work that a main screen does when it has been open for a while. This component shows nothing, and its code is
 * loaded late.
 */
export default defineComponent(() => {
  const win = useWindow()
  const { LOGIN_TOKEN, COMMON_HEADER_POST } = useServices()
  const { POST_DEVICE_URL } = useShellEndpoints()
  const { checkUpdateInfo } = useUpdates()

  useComeback()
  useStudyLeftovers()
  useLeftoverPushes()
  void setUpChat(win, { ...useMemberEndpoints(), ...useChatEndpoints() }, COMMON_HEADER_POST)
  win.after(3000, () => {
    void checkUpdateInfo()
    if (LOGIN_TOKEN !== undefined) void sendLoginInfo(POST_DEVICE_URL)
  })
  return () => null
})
