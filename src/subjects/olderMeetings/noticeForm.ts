/*
 * Publishes a notice of a meeting or theme day, or changes an existing one. `taken` turns a notice
 * into fields, which the page and `usePublishForm` share as one reactive object; `checks` and
 * `send` read them from there. The title is turned from entities for editing and back into them
 * for sending, and the text is encoded on its way out as well.
 */
import { reactive } from 'vue'
import { itemOf } from '@/components/detail'
import { usePublishForm } from '@/components/publish/form'
import { lineCheck } from '@/core/checks'
import { getYMDHMDate } from '@/core/dates'
import { failureText } from '@/core/messages'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { emptyEmoji, entitiesToUtf16, utf16toEntities } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { partsOf } from '@/subjects/branchNews/form'
import { OPTYPE_METTINGS } from '@/subjects/meetings/constants'
import { MEETING, OPTYPE_THEME_DAY } from './constants'
import { useOlderMeetingEndpoints } from './endpoints'
import type { LegacyMeetingNotice } from './records'
import { kindOf } from './rules'

/** What the form holds of a notice. */
const taken = (notice?: LegacyMeetingNotice) => ({
  fields: {
    title: entitiesToUtf16(notice?.NewsTitle),
    place: notice?.NoticePosition ?? '',
    start: notice?.StartTime ? getYMDHMDate(notice.StartTime) : '',
    end: notice?.EndTime ? getYMDHMDate(notice.EndTime) : '',
    kind: kindOf(notice?.NoticeType) as string,
    // The form doesn't ask for these, but must send those that the notice has: empty fields would delete them.
    position: {
      NoticeRegionId: notice?.NoticeRegionId ?? '',
      NoticRegionName: notice?.NoticRegionName ?? '',
      ProvinceName: notice?.ProvinceName ?? '',
      CityName: notice?.CityName ?? '',
      Longitude: notice?.Longitude ?? '',
      Latitude: notice?.Latitude ?? '',
    },
  },
  ...partsOf(notice),
})

/** Publishes a notice, or changes the one that is given. */
export function useNoticeForm(item?: LegacyMeetingNotice) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { meetingDetail, meetingNoticePublish, meetingNoticeModify } = useOlderMeetingEndpoints()
  const fields = reactive(taken(item).fields)
  // Used both by the check and for `NoticeAddress`, so the text that is checked is the text that
  // is sent there; `NoticePosition` gets the place as typed.
  const address = () => emptyEmoji(fields.place.trim())

  const form = usePublishForm({
    draftKey: 'user_cache_shyk_content',
    edited: item && {
      item,
      taken,
      together: ['start', 'end'],
      // Fetches the notice again by its GUID, with the same token that `send` uses.
      load: async () => itemOf(await getWrapped(meetingDetail, { Token, NoticeGuid: item.Guid })),
    },
    fields,
    pictures: { compression: { quality: 50, scale: 0.5 } },
    // The times are compared as text, which orders them rightly only while both are written year
    // first and with padded digits: `2026-12-26 09:59` comes before `2026-12-26 10:00`. A start
    // equal to the end passes.
    checks: ({ text }) => [
      lineCheck('主题', fields.title.trim()),
      [!text, '内容不能为空'],
      lineCheck('地点', address()),
      [!fields.start || !fields.end, '开始时间或结束时间有误'],
      [fields.start > fields.end, '开始时间不能大于结束时间'],
    ],
    waiting: '信息正在发布中...',
    lookIn: '会议通知列表',
    // Whether `item` was given decides both the endpoint and whether a `NoticeGuid` goes along.
    // The two must stay in step: a change has to name its notice.
    send: ({ content, pictures, attachments }) =>
      postJson(item ? meetingNoticeModify : meetingNoticePublish, {
        Token,
        Optype: fields.kind === MEETING ? OPTYPE_METTINGS : OPTYPE_THEME_DAY,
        NewsTitle: utf16toEntities(fields.title.trim()),
        NewsContent: utf16toEntities(content.trim()),
        NoticePosition: fields.place,
        NoticeAddress: address(),
        ...fields.position,
        StartTime: fields.start,
        EndTime: fields.end,
        FileEntityList: pictures,
        AttachEntityList: attachments,
        ...(item && { NoticeGuid: item.Guid }),
      }),
    done() {
      win.toast(item ? '修改成功' : '发布成功')
      win.close()
    },
    // Shows a general text, whatever the failure was.
    failed: () => win.toast(failureText()),
  })

  return { fields, form }
}
