/*
 * Sets up the form for publishing a place to visit or to stay: text entries, a type chosen from a
 * list and a strip of up to two photos. The entries, their checks and the record to send go to
 * usePublishing, which returns the reactive entries together with the busy state and the publish
 * action. The type picker and useRestored both work on those returned entries, so they come after
 * that call.
 */
import { toRef, toRefs } from 'vue'
import { useRestored } from '@/components/restored'
import { isPoneAvailable } from '@/core/checks'
import { html2Escape } from '@/core/texts'
import { REQUEST_TIMEOUT } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { usePhotoStrip } from './photos'
import { travelTypes } from './pickLists'
import { usePublishing } from './publishing'
import { usePublisher } from './viewer'

/** Publishes a place to visit or to stay. */
export function useTravelForm() {
  const win = useWindow()
  // Name and phone only prefill the form and may be changed there. Both are '' when no user is
  // stored, and the check on `person` then asks for a name.
  const { regionCode, name, phone } = usePublisher()
  const photos = usePhotoStrip(2, '图片上传失败')

  const { entries, busy, publish } = usePublishing({
    fields: { type: '', title: '', transport: '', house: '', intro: '', person: name, phone },
    plain: (one) => ({
      名称: one.title,
      交通情况: one.transport,
      住宿情况: one.house,
      旅游简介: one.intro,
      联系人: one.person,
    }),
    // A true condition means that the entry is wrong. The type starts as '', so one has to be
    // picked before publishing.
    checks: (one) => [
      [!one.type, '请选择旅游类型'],
      [!one.title, '请填写旅游名称'],
      [!one.transport, '请填写交通状况'],
      [!one.house, '请填写住宿情况'],
      [!one.intro, '请填写简介'],
      photos.check(),
      [!one.person, '联系人不能为空'],
      [!isPoneAvailable(one.phone), '手机号码有误'],
    ],
    pictures: () => photos.list,
    complete: photos.complete,
    question: ['确认发布旅游？', '确认发布'],
    address: useRuralEndpoints().dsPostTravelUrl,
    timeout: 2 * REQUEST_TIMEOUT,
    // Escaping happens only here, so the entries keep what was typed. `person` fills both
    // `userName` and `name`, and fields that the form doesn't ask for go out as empty text.
    record: (one, userId) => ({
      regionCode,
      regionName: '',
      userId,
      userName: html2Escape(one.person),
      travelName: html2Escape(one.title),
      type: one.type,
      transport: html2Escape(one.transport),
      house: html2Escape(one.house),
      name: html2Escape(one.person),
      tel: one.phone,
      attr: '',
      intro: html2Escape(one.intro),
      guid: '',
      imgs: photos.addresses(),
      audit: '10',
      deleteUrl: '',
      cunOpinion: '',
    }),
    success: '发布旅游成功！',
    failure: '发布旅游失败！',
  })

  async function pickType() {
    // A pick without a result leaves the current type in place, so closing the list doesn't empty
    // the entry.
    entries.type = (await win.pick(travelTypes, entries.type, '类型'))?.value ?? entries.type
  }

  // toRefs and toRef keep the link to the form, so a restored value shows up in the entries and
  // photos at once.
  useRestored('travel', { ...toRefs(entries), photos: toRef(photos, 'held') })

  return { photos, entries, busy, publish, pickType }
}
