import { defineComponent } from 'vue'
import { getUserEntity } from '@/core/records'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useChatEndpoints } from '@/subjects/chat/endpoints'
import { setUpChat } from '@/subjects/chat/setUp'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { useShellEndpoints } from './endpoints'
import { useUpdates } from './update'
import { sendLoginInfo } from './usageRecords'

/** What a main screen does once it has been open for a while. Nothing to see; its code comes when the screen stands. */
export default defineComponent(() => {
  const win = useWindow()
  const services = useServices()
  const endpoints = { ...useMemberEndpoints(), ...useChatEndpoints() }
  const { POST_DEVICE_URL } = useShellEndpoints()
  const { checkUpdateInfo } = useUpdates()
  const signedIn = !!getUserEntity()

  win.after(3000, () => void setUpChat(win, endpoints, services))
  win.after(6000, () => {
    void checkUpdateInfo()
    if (signedIn) void sendLoginInfo(POST_DEVICE_URL)
  })
  return () => null
})
