/*
 * Publishes new minutes from three plain fields. A chosen meeting can fill in the theme, the day
 * and the names, and the text is turned into markup when it is sent. The type comes from a request
 * that is started during setup and not awaited.
 */
import { ref, toRefs } from 'vue'
import { useForm } from '@/components/form'
import { useRestored } from '@/components/restored'
import { getYMD } from '@/core/dates'
import { rowsOf, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { entitiesToUtf16, textToMarkup } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { usePostHead } from '@/subjects/branchNews/form'
import { COMMITTEE } from './constants'
import { useOlderMeetingEndpoints } from './endpoints'
import { attendeesOf, useMeetingChooser } from './minutesForm'

const MAX_LENGTH = 500

/** The oldest form of minutes: plain text, without pictures. */
export function usePlainMinutesForm() {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { MEETING_TYPE_API, MEETING_POST_API } = useOlderMeetingEndpoints()
  const head = usePostHead()
  const names = ref('')

  // The form offers no choice: the minutes get the first type that the service lists.
  let type = COMMITTEE
  // Until the answer arrives, or if it fails or lists no type, the minutes go out as `COMMITTEE`.
  void getWrapped(MEETING_TYPE_API, { Token: settings().tokens.COMMON_TOKEN, OrganizationCode: '' }).then(
    (answer) => {
      if (!answer.ok) return
      // A refusal is shown but doesn't end the callback: without rows, the type stays as it was.
      if (!succeeded(answer.body)) win.toast(answer.body.StateInfo ?? '')
      type = rowsOf(answer.body)[0] ?? type
    },
  )

  const { entries, submit } = useForm({
    fields: { theme: '', day: '', content: '' },
    // 500 characters pass and 501 don't, counted before the text becomes markup.
    checks: ({ theme, day, content }) => [
      [!theme || !day || !content, '信息不能为空'],
      [content.length > MAX_LENGTH, '信息超长,请重新填写~'],
    ],
    waiting: '',
    lookIn: '会议纪要列表',
    send: ({ theme, day, content }) =>
      postJson(MEETING_POST_API, {
        ...head,
        MeetingTypeID: type.ID,
        MeetingTypeName: type.TypeName,
        MeetingThemeName: theme,
        MeetingPlace: '',
        MeetingTime: day,
        MeetingContent: textToMarkup(content),
        IsPublic: 1,
        ThemeImgUrl: '',
        FileEntityList: [],
      }),
    done() {
      win.toast('发布成功!')
      win.close()
    },
  })

  // `toRefs` passes live references, so a value written to them lands in the form's own entries;
  // copies would not reach them.
  useRestored('plain_minutes', { ...toRefs(entries), names })

  const chooseMeeting = useMeetingChooser((notice) => {
    entries.theme = entitiesToUtf16(notice.NewsTitle)
    entries.day = getYMD(notice.StartTime)
    names.value = attendeesOf(notice)
  })

  return { names, entries, submit, chooseMeeting }
}
