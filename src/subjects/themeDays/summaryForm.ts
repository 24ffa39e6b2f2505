import { reactive } from 'vue'
import { useDetail } from '@/components/detail'
import { useDraft } from '@/components/publish/draft'
import { useFormPictures } from '@/components/publish/pictures'
import { useUnpublished } from '@/components/unsaved'
import { getYMDHMDate } from '@/core/dates'
import { SYSTEM_ERROR } from '@/core/messages'
import { entityOf } from '@/core/replies'
import { plainText } from '@/core/texts'
import { imgEntity } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { MEETING_TYPES } from '@/subjects/meetings/constants'
import { UNREACHABLE } from '@/subjects/meetings/requests'
import { postSummary } from './events'
import { PUBLISHING, publishedText } from './forms'
import { useMinutesCopies } from './minutesCopy'
import { usePictureRules, usePoster } from './pictures'
import type { ZtdrActivity } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'
import { DETAIL, refreshOwnLists } from './windows'

/**
 * Publishes a theme day's summary, or changes it. Only a new summary has a draft and can be copied into the
 * minutes.
 */
export function useSummaryForm(guid: string, editing: boolean) {
  const win = useWindow()
  const { getWrapped, postJson, Token, ZTDR_NOTICE_DETAIL, ZTDR_SUMMARY_PUBLISH } = useThemeDayService()
  const copies = useMinutesCopies()
  const poster = usePoster(1)
  const photos = useFormPictures(usePictureRules())
  const { draft: content, forget } = useDraft(editing ? undefined : `user_cache_ztdr_content_${guid}`, '')
  const form = reactive({
    start_date: '',
    end_date: '',
    sameToShyk: false,
    typeId: '',
    typeName: '',
    observers: '',
  })
  const asSaved = useUnpublished(() => [form, poster.path, photos.list, editing && content.value])

  // The form appears only when the theme day has been loaded. Without its photos, publishing would delete them.
  const { item, state, refresh } = useDetail<ZtdrActivity>(async () => {
    const answer = await getWrapped(ZTDR_NOTICE_DETAIL, { Token, Guid: guid })
    if (!answer.ok) return UNREACHABLE
    const day = entityOf(answer.body)
    if (day && !item.value) fill(day)
    return { item: day }
  })

  function fill(day: ZtdrActivity) {
    form.start_date = getYMDHMDate(day.StartTime)
    form.end_date = getYMDHMDate(day.EndTime)
    photos.list = (day.FileEntityList ?? []).map(imgEntity)
    poster.take(day.ThemeImg)
    if (editing) content.value = day.Meetingdesc ?? ''
    asSaved()
  }

  function copyIntoMinutes(sameToShyk: boolean) {
    Object.assign(form, { sameToShyk, typeId: '', typeName: '' })
  }

  async function chooseType() {
    const type = await win.pick(MEETING_TYPES, form.typeId || undefined, '会议类型')
    if (type) Object.assign(form, { typeId: type.value, typeName: type.text })
  }

  const { run } = useThemeDayAction({
    checks: () => [
      [!plainText(content.value), '主要内容不能为空'],
      [!photos.list.length, '现场照片不能为空'],
      [form.sameToShyk && !form.typeId, '请选择同步到三会一课的会议类型'],
    ],
    waiting: PUBLISHING,
    lookIn: '主题党日详情',
    send: ({ Guid }: ZtdrActivity) =>
      postJson(ZTDR_SUMMARY_PUBLISH, {
        Token,
        Guid,
        Meetingdesc: content.value,
        StartTime: form.start_date,
        EndTime: form.end_date,
        ThemeImg: poster.path,
        FileEntityList: photos.list,
      }),
    done(_reply, { Guid, OrganizName }) {
      forget()
      refreshOwnLists(win)
      win.fire(DETAIL, 'refreshData')
      win.toast(publishedText(editing))
      const ShykObserverList = form.observers.split(' ').flatMap((Observer) => (Observer ? { Observer } : []))
      if (form.sameToShyk) void copies.post({ Guid, meetType: form.typeId, OrganizName, ShykObserverList })
      win.leave()
    },
  })

  win.on(postSummary, async () => {
    if (item.value) return run(item.value)
    await refresh()
    if (!item.value) win.toast(SYSTEM_ERROR)
  })

  return { item, state, form, content, poster, photos, copyIntoMinutes, chooseType }
}
