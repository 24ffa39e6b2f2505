/*
 * Runs the form in which a meeting's notice is written or changed. `load` brings the meeting and
 * its participants into the form's own field names, and `useWholeDraft` keeps the form in step
 * with them. Type, poster and people are chosen elsewhere and come back through a picker or window
 * events, which write into the same form. `publish` then checks and posts it. Whether `guid` is
 * given decides between a new notice and a change throughout.
 */
import { useAction } from '@/components/action'
import { lineCheck } from '@/core/checks'
import { getYMDHMDate } from '@/core/dates'
import { tellPartyHome } from '@/core/partyHome'
import { posterPath, templateAddresses, templatePath } from '@/core/posters'
import { getPartyMemberInfo } from '@/core/records'
import { isRefusal, rowsOf } from '@/core/replies'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { type NoticePushUser, listedNotice, useNoticePush } from '@/subjects/notices/push'
import { MEETING_TYPES } from './constants'
import { useWholeDraft } from './draft'
import { getActiveList, getSelectMb, personInfo } from './events'
import type { ShykMember, ShykParticipant } from './records'
import { UNREACHABLE, failedWith, useMeetingRequests } from './requests'
import { ADMIN_TABS } from './windows'

/** When a notice is sent, its `MeetingStatus` tells where it was written. */
const FROM_PHONE = 1

/**
 * A function, so that each form gets arrays of its own. `MeetingType` 0 matches none of
 * `MEETING_TYPES`; whether a type was chosen is told by `TypeName`.
 */
const emptyNotice = () => ({
  NoticeEntity: {
    MeetingType: 0 as string | number,
    TypeName: '',
    ThemeTitle: '',
    OrgName: getPartyMemberInfo()?.OrganizName ?? '',
    MeetingAddress: '',
    StartTime: '',
    EndTime: '',
    ThemePicFileUrl: '',
    ThemePicRelative: '',
    Person: '',
  },
  MemberList: [] as ShykMember[],
  PushMember: [] as NoticePushUser[],
})

/**
 * `asMember` drops the fields named here and sends back all others, so a new field about signing
 * in has to be added to this list.
 */
const SIGN_STATE = [
  'IsSign',
  'SignFlag',
  'SignTime',
  'LeaveType',
  'IsAudit',
  'Reason',
  'LeaveTime',
  'AuditTime',
]

/** A participant as the service wants them back: every field but those about signing in. */
const asMember = ({ UserGloabId, ...row }: ShykParticipant): ShykMember => ({
  ...Object.fromEntries(Object.entries(row).filter(([name]) => !SIGN_STATE.includes(name))),
  Name: row.Name,
  GloabId: UserGloabId,
})

/**
 * The form keeps the poster's full address, but publishing sends `ThemePicRelative`. Both must
 * change together, which is why posters are set through this function.
 */
const posterAt = (address: string, path = posterPath(address)) => ({
  ThemePicFileUrl: address,
  ThemePicRelative: path,
})

/** Publishes a meeting's notice, or changes that of the meeting `guid`. */
export function useNoticeForm(guid?: string) {
  const win = useWindow()
  const { api, post, getDetail } = useMeetingRequests()
  const { sameToNotice } = useNoticePush('meeting')

  /** All that the form holds of the meeting. */
  async function load() {
    // A new notice asks the service for nothing; the organisation's name is the only field that
    // may be filled already.
    if (!guid) return { item: emptyNotice().NoticeEntity }
    const found = await getDetail(guid)
    if ('ok' in found) return found
    if (!found.item) return { placeholder: found.placeholder }
    const members = await post(api.SHYK_MEMBER_LIST, { Guid: guid })
    // Without the participants the whole load fails. An empty list would look like a meeting to
    // which nobody was invited.
    if (!members.ok || isRefusal(members.body)) return UNREACHABLE
    const meeting = found.item
    const MemberList = rowsOf(members.body).map(asMember)
    return {
      item: {
        MeetingType: meeting.MeetingType,
        TypeName: meeting.MeetingTypeName,
        ThemeTitle: meeting.ThemeTitle ?? '',
        OrgName: meeting.OrganizName ?? '',
        MeetingAddress: meeting.MeetingAddress ?? '',
        StartTime: getYMDHMDate(meeting.StartTime),
        EndTime: getYMDHMDate(meeting.EndTime),
        ...posterAt(meeting.ThemePic ?? ''),
        Person: MemberList.map(({ Name }) => Name).join('、'),
        MemberList,
      },
    }
  }

  const { form, filled, state, catchUp, saveAndLeave, forget } = useWholeDraft({
    // A new notice has no GUID yet: its key ends in "undefined".
    key: `user_cache_shyk_notic_publish_draft_${guid}`,
    isNew: !guid,
    empty: emptyNotice(),
    record: 'NoticeEntity',
    load,
    // `load` already returns the fields under the form's names, so nothing is left to convert.
    taken: (now: object) => now,
    together: ['StartTime', 'EndTime'],
  })
  const notice = form.NoticeEntity

  async function chooseType() {
    clearFocus()
    const type = await win.pick(MEETING_TYPES, String(notice.MeetingType), '会议类型')
    if (!type) return
    // Choosing a type also replaces the poster, even one picked by hand. Type '104' sets the name
    // 党课 and the poster 'shyk-mb1', the first of its templates.
    Object.assign(notice, { MeetingType: type.value, TypeName: type.text })
    const [address = ''] = templateAddresses(type.templates)
    Object.assign(notice, posterAt(address, templatePath(type.templates[0]!)))
  }

  function choosePoster() {
    // The poster page is opened for a type, so one must have been chosen.
    if (!notice.TypeName) return win.toast('请先选择会议类型')
    win.open('kivo/party/shyk/shyk_mb', { typeId: notice.MeetingType })
  }
  win.on(getSelectMb, ({ src }) => Object.assign(notice, posterAt(src)))

  const choosePeople = () => win.open('kivo/party/shyk/select_person', { personNames: form.MemberList })
  // The answer replaces the earlier choice as a whole: participants, those to be notified and the
  // line of names have to match.
  win.on(personInfo, ({ shykMember, person, pushMember }) => {
    Object.assign(form, { MemberList: shykMember, PushMember: pushMember })
    notice.Person = person
  })

  // Looks for a new notice in the list by its title and start time. It reads the first ten
  // meetings of that type in the user's organisation, so a notice further down isn't found.
  // Changes don't use it, since their meeting was listed before.
  function look() {
    const query = {
      OrganizGloabId: getPartyMemberInfo()?.OrganizGloabId,
      MeetingType: notice.MeetingType,
      MeetingStatus: 0,
      RangeType: 0,
      PageIndex: 1,
      PageSize: 10,
    }
    return listedNotice(win, () => post(api.SHYK_NOTICE_LIST, query), notice.ThemeTitle, notice.StartTime)
  }

  const { run: publish } = useAction({
    checks: () => [
      lineCheck('会议主题', notice.ThemeTitle.trim()),
      [!notice.TypeName, '会议类型不能为空'],
      lineCheck('会议地点', notice.MeetingAddress.trim()),
      [!notice.StartTime, '开始时间不能为空'],
      [!notice.EndTime, '结束时间不能为空'],
      [!form.MemberList.length, '参会人员不能为空'],
    ],
    waiting: '信息正在发布中...',
    lookIn: '会议列表',
    async prepare() {
      // What a colleague has changed since stays: guests above all.
      if (guid) await catchUp()
      // Read after catching up: taken earlier, these values would undo what a colleague has
      // changed.
      const { MeetingType, ThemeTitle, OrgName, MeetingAddress, StartTime, EndTime, ThemePicRelative } =
        notice
      return () =>
        post(api.SHYK_NOTICE_PUBLISH, {
          OrganizGloabId: getPartyMemberInfo()?.OrganizGloabId,
          NoticeEntity: {
            MeetingType,
            ThemeTitle,
            OrgName,
            MeetingAddress: MeetingAddress.trim(),
            MeetingStatus: FROM_PHONE,
            StartTime,
            EndTime,
            ThemePic: ThemePicRelative,
            Guid: guid,
          },
          MemberList: form.MemberList,
        })
    },
    arrived: guid ? undefined : look,
    failed: failedWith(win),
    // The draft goes first, as its content is now published. Only a new notice refreshes the lists
    // through `getActiveList` and is pushed to the chosen people, which needs the GUID from the
    // reply. The push isn't awaited, so the window is left without knowing its result.
    done({ EntityT }) {
      forget()
      tellPartyHome(win)
      if (!guid) win.fire(ADMIN_TABS, getActiveList)
      if (!guid && EntityT?.Guid) void sameToNotice(EntityT.Guid, notice.ThemeTitle, form.PushMember)
      win.toast(guid ? '修改成功' : '发布成功')
      win.leave()
    },
  })

  return { notice, filled, state, chooseType, choosePoster, choosePeople, saveAndLeave, publish }
}
