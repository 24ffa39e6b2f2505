/*
 * Collects, checks and publishes a new wish. The contact starts as the user's own name and number
 * from the member record. Typing, the place picker and the picture picker all write to the same
 * `entries`, which come from `useForm`. On submission the checks tidy the names and apply the
 * length limits, `send` joins the address and encodes the texts, and `done` refreshes the list
 * before the window closes.
 */
import { toRef } from 'vue'
import { useForm, withCuts } from '@/components/form'
import { useFormPictures } from '@/components/publish/pictures'
import { isMorbileNumber } from '@/core/checks'
import { TAG_USER_CACHE, getPartyMemberInfo } from '@/core/records'
import { useServices } from '@/core/services'
import { emptyEmoji, utf16toEntities } from '@/core/texts'
import type { FileEntity } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { usePlacePicker } from '@/subjects/places/windows'
import { useWishEndpoints } from './endpoints'
import { refreshList } from './windows'

const TAG_WXY_POST_INFO = `${TAG_USER_CACHE}TAG_WXY_POST_INFO`

export function useWishForm() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { POST_WXY_API } = useWishEndpoints()
  const member = getPartyMemberInfo()

  // The coordinates are empty until a place is picked and numbers afterwards; the casts allow for
  // both.
  const fields = {
    Contacts: member?.TrueName ?? '',
    ContactNumber: member?.Mobile ?? '',
    CoverServicePerson: '',
    NeedPeopleCount: 1,
    locationDistinct: '',
    locationAddress: '',
    SignPosition: '',
    Longitude: '' as number | '',
    Latitude: '' as number | '',
    MicroTitle: '',
    MicroContent: '',
    FileEntityList: [] as FileEntity[],
  }

  const form = useForm({
    fields,
    draftKey: TAG_WXY_POST_INFO,
    waiting: '正在提交,请稍等',
    lookIn: '心愿列表',
    // Uses `entries`, which is assigned only after `useForm` has returned, so the checks must not
    // run during that call.
    checks(wish) {
      // Tidied before the tests for emptiness, so a name of mere blanks becomes '' and is refused.
      // The result goes both to the checked copy and to the visible entries.
      for (const name of ['Contacts', 'CoverServicePerson'] as const)
        entries[name] = wish[name] = emptyEmoji(wish[name]).trim()
      return withCuts(
        entries,
        [
          [!wish.ContactNumber, '联系电话不能为空'],
          [!wish.Contacts, '联系人不能为空'],
          [!wish.CoverServicePerson, '被服务人不能为空'],
          [!wish.locationAddress, '请填写被服务人地址'],
          [!wish.MicroTitle, '心愿标题不能为空'],
          [!wish.MicroContent, '心愿内容不能为空'],
          [!isMorbileNumber(wish.ContactNumber), '联系人电话不正确'],
        ],
        [
          ['Contacts', 20, '联系人名字过长，已自动截取至20字'],
          ['CoverServicePerson', 20, '被服务人名字过长，已自动截取至20字'],
          ['MicroTitle', 50, '标题过长，已自动截取至50字'],
          ['MicroContent', 1500, '心愿故事过长，已自动截取至1500字'],
        ],
      )
    },
    // The two address parts are taken out of the rest, so only their joined form is sent, as
    // `SignAddress`.
    send: ({ locationDistinct, locationAddress, ...wish }) =>
      win.request(POST_WXY_API, {
        json: {
          Token,
          ...wish,
          SignAddress: locationDistinct + locationAddress,
          MicroTitle: utf16toEntities(wish.MicroTitle),
          MicroContent: utf16toEntities(wish.MicroContent),
        },
        timeout: 0,
      }),
    done() {
      win.toast('发布成功!')
      refreshList(win)
      win.close()
    },
  })
  const entries: typeof fields = form.entries

  const pickPlace = usePlacePicker(({ province, city, district, address, name, lat, lng }) => {
    const locationDistinct = province + city + district
    // Drops the region from the address, since `SignAddress` puts it in front again: '甲省乙市丙区丁路1号'
    // leaves '丁路1号'. If nothing is left, the name of the place is used.
    const locationAddress = address.replace(locationDistinct, '') || name
    Object.assign(entries, {
      locationDistinct,
      locationAddress,
      SignPosition: name,
      Latitude: lat,
      Longitude: lng,
    })
  })

  const pictures = useFormPictures({ limit: 9 }, toRef(entries, 'FileEntityList'))
  return { entries, pictures, pickPlace, submit: form.submit }
}
