/*
 * Runs the form in which a meeting's minutes are published or, later, changed. `load` fetches the
 * meeting and its observers, `useWholeDraft` fills the form from them, and `publish` checks the
 * entries, catches up with the service and then posts. Each load that gets through stores the
 * service's minutes in `published` as one string; comparing the form with it shows whether the
 * user's own minutes have already arrived.
 */
import { toRef } from 'vue'
import { useAction } from '@/components/action'
import { PhotoSizeTiers } from '@/components/publish/photoSizes'
import { useFormPictures } from '@/components/publish/pictures'
import { getYMDHMDate } from '@/core/dates'
import { tellPartyHome } from '@/core/partyHome'
import { listed } from '@/core/replies'
import { getFileType, plainText } from '@/core/texts'
import { type Upload, imgEntity, useUploads } from '@/core/uploads'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { MINUTES_PUBLISHED, usePointsTasks } from '@/subjects/points/tasks'
import { LECTURE_TYPES, MINUTES_DRAFT } from './constants'
import { useWholeDraft } from './draft'
import { draftUpdateList, postDraft } from './events'
import type { ShykMeetingDetail } from './records'
import { PUBLISHING, UNREACHABLE, agreesToReplace, failedWith, useMeetingRequests } from './requests'
import { isGroupMeeting, isLesson } from './rules'
import { ADMIN_TABS } from './windows'

/** The minutes as they are sent, filled from the meeting's record. */
const minutesOf = (NoticeGuid: string, meeting: Partial<ShykMeetingDetail>) => ({
  NoticeGuid,
  MeetingAddress: meeting.MeetingAddress ?? '',
  MeetingType: meeting.MeetingType ?? '',
  ThemeTitle: meeting.ThemeTitle ?? '',
  SubTitle: meeting.SubTitle ?? '',
  StartTime: getYMDHMDate(meeting.StartTime),
  EndTime: getYMDHMDate(meeting.EndTime),
  MeetingContent: meeting.MeetingContent ?? '',
  MeetingResult: meeting.MeetingResult ?? '',
  Hoster: meeting.Hoster ?? '',
  Lecturer: meeting.Lecturer ?? '',
  LecturerJob: meeting.LecturerJob ?? '',
  LectureType: String(meeting.LectureType || '1'),
  MeetingScope: String(meeting.MeetingScope || '1'),
  FileList: listed(meeting.FileList).map(imgEntity),
  GroupName: meeting.GroupName ?? '',
  GroupLeader: meeting.GroupLeader ?? '',
})

/** All that minutes say, to compare them. */
const saidBy = (minutes: ReturnType<typeof minutesOf>, observers?: string[] | null) =>
  JSON.stringify([{ ...minutes, FileList: minutes.FileList.map(imgEntity) }, observers ?? []])

/**
 * An entry without text still counts as filled if it holds a picture.
 */
const isBlank = (markup: string) => !plainText(markup) && !markup.includes('<img')

/** Publishes a meeting's minutes, or changes them. */
export function useMinutesForm(guid: string, isNew: boolean) {
  const win = useWindow()
  const { api, post, getDetail, getAttendList } = useMeetingRequests()
  const { uploadImg } = useUploads()
  const { forPoints } = usePointsTasks()
  // Empty as long as the service has no minutes. `saidBy` returns at least the brackets of a JSON
  // array, so an empty `published` never equals the form.
  let published = ''

  async function load() {
    const [found, observers] = await Promise.all([getDetail(guid), getAttendList(guid)])
    if ('ok' in found) return found
    if (!found.item) return { placeholder: found.placeholder }
    // Saving without the observers' names would delete the observers.
    if (!observers && !isNew) return UNREACHABLE
    // Someone has published meanwhile and the user has entered nothing: no form is needed. With
    // entries of their own the form stays, and `mayPublish` asks before replacing. `isChanged` and
    // `forget` are declared below, but are read only after the `await`, when they exist.
    if (isNew && found.item.IsPostMeeting && !isChanged()) {
      forget()
      return { placeholder: '会议纪要已经发布' }
    }
    published = found.item.IsPostMeeting ? saidBy(minutesOf(guid, found.item), observers) : ''
    return { item: { meeting: found.item, observers } }
  }

  const { form, filled, state, catchUp, isChanged, saveAndLeave, forget } = useWholeDraft({
    key: MINUTES_DRAFT + guid,
    isNew,
    // The observers' names are separated by blanks.
    empty: { ShykPartyMeeting: minutesOf(guid, {}), ObserverList: '' },
    record: 'ShykPartyMeeting',
    saved: () => win.fire(ADMIN_TABS, draftUpdateList, { guid }),
    load,
    // New minutes start without content and result, whatever the record holds. If the observers
    // couldn't be loaded, their field is left out rather than emptied; otherwise `['A', 'B']`
    // becomes "A B".
    taken: ({ meeting, observers }) => ({
      ...minutesOf(guid, meeting),
      ...(isNew && { MeetingContent: '', MeetingResult: '' }),
      ...(observers && { ObserverList: observers.join(' ').trim() }),
    }),
    together: ['StartTime', 'EndTime'],
    waits: isNew,
  })
  // The same object as in the form, not a copy: what is written here is in the draft too.
  const minutes = form.ShykPartyMeeting

  /** The user's own minutes may have been published though the answer got lost: then no draft of them is left. */
  const haveArrived = () => published === saidBy(minutes, form.ObserverList.match(/\S+/g))
  // This has to take effect after the `postDraft` handler inside `useWholeDraft`, which is
  // registered earlier and saves the draft that is dropped here.
  win.on(postDraft, () => isNew && haveArrived() && forget())

  /** What a colleague has corrected since stays, and no minutes are replaced unseen. */
  async function mayPublish() {
    const now = await catchUp()
    // Tested only after catching up, as `published` has to be recent. Changing published minutes
    // needs no question, nor does a first publication; the user is asked only if new minutes would
    // replace ones that differ from the form.
    return !isNew || !now?.meeting.IsPostMeeting || haveArrived() || agreesToReplace(win, '会议纪要')
  }

  const upload: Upload = async (file, name) => {
    const sent = await uploadImg(file, Date.now() + getFileType(name))
    // The picture's entity gets the meeting's type as text, such as '104'. A failed upload is
    // passed on as it is.
    return sent.ok ? { ...sent, entity: { ...sent.entity, FileType: String(minutes.MeetingType) } } : sent
  }
  const pictures = useFormPictures({ upload, compression: PhotoSizeTiers }, toRef(minutes, 'FileList'))

  async function chooseLecture() {
    clearFocus()
    const type = await win.pick(LECTURE_TYPES, minutes.LectureType, '党课形式')
    if (type) minutes.LectureType = type.value
  }

  const { run: publish } = useAction({
    // Group name and leader are required of group meetings only, and a lesson needs no result.
    checks: () => [
      [!minutes.ThemeTitle.trim(), '会议主题不能为空'],
      [!minutes.MeetingAddress.trim(), '会议地点不能为空'],
      [!minutes.EndTime, '结束时间不能为空'],
      [isGroupMeeting(minutes) && !minutes.GroupName.trim(), '党小组名称不能为空'],
      [isGroupMeeting(minutes) && !minutes.GroupLeader.trim(), '小组组长不能为空'],
      [isBlank(minutes.MeetingContent), '会议内容不能为空'],
      [!isLesson(minutes) && isBlank(minutes.MeetingResult), '会议决定不能为空'],
      [!minutes.FileList.length, '现场照片不能为空'],
    ],
    waiting: PUBLISHING,
    lookIn: '会议列表',
    // Without the user's consent nothing is returned, so there is no request to send. Observers
    // are split at any run of blanks: " A  B" gives two entries, an empty field an empty list.
    async prepare() {
      if (!(await mayPublish())) return
      return () =>
        post(api.SHYK_SUMMARY_PUBLISH, {
          ShykPartyMeeting: minutes,
          ShykObserverList: (form.ObserverList.match(/\S+/g) ?? []).map((Observer) => ({ Observer })),
        })
    },
    failed: failedWith(win),
    // Points are asked for after a first publication only, and leaving doesn't wait for them.
    done() {
      forget()
      tellPartyHome(win)
      win.toast(isNew ? '发布成功' : '修改成功')
      if (isNew) void forPoints(MINUTES_PUBLISHED)
      win.leave()
    },
  })

  return { form, minutes, filled, state, pictures, chooseLecture, saveAndLeave, publish }
}
