import { ref } from 'vue'
import { useAction } from '@/components/action'
import { MAY_HAVE_ARRIVED } from '@/core/messages'
import { getPartyMemberInfo, getUserEntity, updateUser } from '@/core/records'
import { asBase64, readFile } from '@/runtime/files'
import { cropSquare } from '@/runtime/pictures'
import { request } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import type { Square } from './crop'
import { useOwnerEndpoints } from './endpoints'
import { OWNER_TAB, PERSONAL_CENTRE, ownerload, ownerload2 } from './events'

/** Makes the chosen part of a picture the user's head photo, wherever it is shown. */
export function useHeadPhoto(path: string) {
  const win = useWindow()
  const { HEAD_PHOTO_URL, YTX_PROFILE_URL } = useOwnerEndpoints()
  const area = ref<Square>()
  /** The part as a PNG in Base64, once it is cut. */
  const cut = ref('')

  async function cutPicture() {
    const found = await readFile(path)
    const drawn = found.ok && area.value && (await cropSquare(found.file, area.value))
    return drawn && drawn.ok ? asBase64(drawn.picture) : ''
  }

  const uploadFile = useAction({
    waiting: '头像上传中...',
    async send() {
      cut.value ||= await cutPicture()
      if (!cut.value) return void failed()
      const form = { Token: getUserEntity()?.Token, Base64Str: cut.value }
      return win.request(HEAD_PHOTO_URL, { form, timeout: 50_000 })
    },
    done({ EntityT: HeadPhotoUrl }) {
      // Without an address nobody would see the photo: the one before stays.
      if (!HeadPhotoUrl) return failed()
      updateytxPhoto(HeadPhotoUrl)
      updateUser({ HeadPhotoUrl })
      win.toast('头像修改成功')
      win.fire(OWNER_TAB, ownerload)
      win.fire(PERSONAL_CENTRE, ownerload2)
      win.close()
    },
    failed: (text) => (text === MAY_HAVE_ARRIVED ? win.toast(text) : failed()),
  })

  function failed() {
    win.toast('头像修改失败')
  }

  /** Gives a party member the same portrait in the chat. Runs on after the window has closed. */
  function updateytxPhoto(address: string) {
    const member = getPartyMemberInfo()?.PartyMemberGUID
    if (!member || !YTX_PROFILE_URL) return
    const ProfileItem = [{ Tag: 'Tag_Profile_IM_Image', Value: address }]
    void request(YTX_PROFILE_URL, { json: { From_Account: member.toLowerCase(), ProfileItem } })
  }

  return { area, cut, uploadFile }
}
