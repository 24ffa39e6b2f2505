/*
 * Publishes minutes of a meeting or theme day, or changes existing ones, and can fill the form
 * from a meeting's notice. `taken` turns stored minutes into fields, `usePublishForm` gets the
 * checks, and `prepare` settles the type before it returns the function that posts. The chooser
 * windows answer by the events `setInfo` and `personInfo`, which are listened to from setup on.
 * `useMeetingChooser` and `attendeesOf` also serve the plain form of minutes.
 */
import { reactive, toRef, toRefs } from 'vue'
import { useOnce } from '@/components/action'
import { usePublishForm } from '@/components/publish/form'
import { useTakeOver } from '@/components/takeOver'
import { getYMDHMDate } from '@/core/dates'
import { harmlessMarkup } from '@/core/markup'
import { reasonOf } from '@/core/messages'
import { entityOf, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { entitiesToUtf16 } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { _IDENTIFER_SHYK } from '@/subjects/branchNews/constants'
import { useNewsLookUp } from '@/subjects/branchNews/detail'
import { partsOf, usePostHead } from '@/subjects/branchNews/form'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { MINUTES_LIST } from '@/subjects/branchNews/windows'
import { BETWEEN_NAMES, COMMITTEE, MEETING, THEME_DAY, THEME_DAY_TYPE } from './constants'
import { useOlderMeetingEndpoints } from './endpoints'
import { personInfo, setInfo } from './events'
import type { LegacyMeetingNotice } from './records'
import { kindOf } from './rules'

/**
 * Joins the names of those signed in, so A and B give `A、B`; a notice without the list gives an
 * empty text.
 */
export const attendeesOf = ({ SingInEntityList }: LegacyMeetingNotice) =>
  (SingInEntityList ?? []).map(({ PartyName }) => PartyName).join(BETWEEN_NAMES)

/** Returns the function that lets the user choose the meeting of the minutes. */
export function useMeetingChooser(chosen: (notice: LegacyMeetingNotice, type: number) => unknown) {
  const win = useWindow()
  const { getWrapped } = useRequests({ again: true })
  const { LOGIN_TOKEN: Token } = useServices()
  const { NOTICE_DETAIL_URL } = useOlderMeetingEndpoints()

  const { run } = useOnce(async (NoticeGuid: string, type: number) => {
    win.wait()
    const answer = await getWrapped(NOTICE_DETAIL_URL, { Token, NoticeGuid })
    // Ends the wait before the answer is judged, so success and failure both clear it.
    win.doneWaiting()
    // An answer that succeeds but holds no entity also ends in the toast.
    const notice = answer.ok && entityOf(answer.body)
    if (notice) chosen(notice, type)
    else win.toast(reasonOf(answer))
  })
  win.on(setInfo, ({ guid, type }) => run(guid, type))
  return () => win.open('party/selector_meetings')
}

/** What the form holds of minutes. */
const taken = (item?: BranchNewsItem) => ({
  fields: {
    theme: entitiesToUtf16(item?.NewsTitle),
    names: item?.MeetingSignNames ?? '',
    time: Number(item?.MeetingDate) ? getYMDHMDate(item?.MeetingDate) : '',
    kind: item?.ClassName === THEME_DAY ? THEME_DAY : MEETING,
    typeName: item?.ClassName,
  },
  ...partsOf(item),
})

/** Publishes minutes, or changes those that are given. */
export function useMinutesForm(item?: BranchNewsItem) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { MEETING_POST_API, MEETING_UPDATE_API, MEETING_TYPE_API } = useOlderMeetingEndpoints()
  const head = usePostHead()
  const fields = reactive(taken(item).fields)

  /** The form only tells meetings from theme days: other minutes stay of the kind they are. */
  async function typeToSend(): Promise<{ ID?: number; TypeName: string } | undefined> {
    if (fields.kind === THEME_DAY) return { ID: THEME_DAY_TYPE, TypeName: THEME_DAY }
    const TypeName = fields.typeName
    // New minutes have no `typeName`, and a theme day that the user has switched to a meeting
    // still carries `主题党日`. Both become a committee meeting, as do minutes that already were one,
    // without a request for the list of types.
    if (!TypeName || [THEME_DAY, COMMITTEE.TypeName].includes(TypeName)) return COMMITTEE
    const query = { Token: settings().tokens.COMMON_TOKEN, OrganizationCode: '' }
    const answer = await getWrapped(MEETING_TYPE_API, query)
    // A name that the service doesn't list is sent without an ID rather than replaced by another
    // type. If the request itself fails, the function returns `undefined` after the toast, and
    // `prepare` then gives nothing to post.
    if (answer.ok) return rowsOf(answer.body).find((type) => type.TypeName === TypeName) ?? { TypeName }
    win.toast(reasonOf(answer))
  }

  const form = usePublishForm({
    draftKey: 'user_cache_hyjy_content',
    edited: item && { item, taken, load: useNewsLookUp({ ...item, NewsType: _IDENTIFER_SHYK }) },
    fields,
    checks: ({ text }) => [
      [!fields.theme.trim() || !text || !fields.time, '信息不能为空'],
      [!fields.names.trim(), '参会人员不能为空'],
    ],
    waiting: '会议纪要提交中...',
    lookIn: '会议纪要列表',
    async prepare({ content, pictures, attachments }) {
      const type = await typeToSend()
      if (!type) return
      return () =>
        postJson(item ? MEETING_UPDATE_API : MEETING_POST_API, {
          ...head,
          MeetingSignNames: fields.names.trim(),
          MeetingTypeID: type.ID,
          MeetingTypeName: type.TypeName,
          MeetingThemeName: fields.theme.trim(),
          MeetingPlace: '',
          MeetingTime: fields.time,
          MeetingContent: content.trim(),
          IsPublic: 1,
          ThemeImgUrl: pictures[0]?.RelativeUrl ?? '',
          FileEntityList: pictures,
          AttachEntityList: attachments,
          ...(item && { MeetingGuid: item.Guid }),
        })
    },
    done() {
      win.toast('发布成功!')
      // Changed minutes fire no refresh; new ones do so before the window closes.
      if (!item) win.fire(MINUTES_LIST, 'refreshData')
      win.close()
    },
  })

  const takeOver = useTakeOver()
  const chooseMeeting = useMeetingChooser((notice, type) => {
    fields.theme = entitiesToUtf16(notice.NewsTitle)
    fields.kind = kindOf(type)
    // `toRefs` and `toRef` keep the combined object tied to `fields` and `form`: a value written
    // to its `content` lands in the form's text. With plain copies, whatever is taken over would
    // never reach the form.
    void takeOver(reactive({ ...toRefs(fields), content: toRef(form, 'content') }), {
      names: attendeesOf(notice),
      time: getYMDHMDate(notice.StartTime),
      content: harmlessMarkup(notice.NewsContent ?? ''),
    })
  })

  // The choice replaces the whole text of names; the chooser is given the current text when it
  // opens.
  win.on(personInfo, ({ personName }) => (fields.names = personName))
  const choosePeople = () => win.open('party/selector_personals', { personNames: fields.names })

  return { fields, form, chooseMeeting, choosePeople }
}
