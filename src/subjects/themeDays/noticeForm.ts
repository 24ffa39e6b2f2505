import { reactive } from 'vue'
import { useUnpublished } from '@/components/unsaved'
import { lineCheck } from '@/core/checks'
import { getYMDHMDate } from '@/core/dates'
import { formateDateYYYYMtoYYYYMM } from '@/core/months'
import { entityOf, rowsOf } from '@/core/replies'
import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { type NoticePushUser, useNoticePush } from '@/subjects/notices/push'
import { personInfo, planInfo, postNotice } from './events'
import { PUBLISHING, pickPlanMonth, publishedText } from './forms'
import { usePoster } from './pictures'
import type { ZtdrActivity, ZtdrParticipant } from './records'
import { useThemeDayAction, useThemeDayService } from './requests'
import { refreshOwnLists } from './windows'

const timesAndText = (day?: ZtdrActivity) => ({
  start_date: day ? getYMDHMDate(day.StartTime) : '',
  end_date: day ? getYMDHMDate(day.EndTime) : '',
  content: day?.Themedesc ?? '',
})

/** Publishes a notice, or changes the given one. */
export function useNoticeForm(item?: ZtdrActivity) {
  const win = useWindow()
  const { getWrapped, postJson, Token, ...api } = useThemeDayService()
  const { sameToNotice } = useNoticePush('themeDay')
  const poster = usePoster(0)
  const form = reactive({
    planTime: formateDateYYYYMtoYYYYMM(item?.PlanTime ?? ''),
    planGuid: '',
    themeTitle: item?.ThemeTitle ?? '',
    meetingAddress: item?.Address ?? '',
    host: item?.HostUserName ?? '',
    ...timesAndText(item),
    member: [] as ZtdrParticipant[],
  })
  let pushMember: NoticePushUser[] = []

  poster.take(item?.ThemeImg)
  const entered = () => JSON.stringify([form, poster.path])
  const asSaved = useUnpublished(entered)

  /**
   * Loads the whole notice, as the list's row may be shortened or outdated. Fields that the user has changed
   * meanwhile stay.
   */
  async function complete(Guid: string) {
    const before = entered()
    const listed = { ...form, poster: poster.path }
    const [people, notice] = await Promise.all([
      getWrapped(api.ZTDR_PERSON_LIST, { Token, Guid, PageIndex: 1, PageSize: 1000 }),
      getWrapped(api.ZTDR_NOTICE_DETAIL, { Token, Guid }),
    ])
    const untouched = entered() === before
    const day = notice.ok && entityOf(notice.body)
    if (people.ok && !form.member.length) form.member = rowsOf(people.body)
    if (day) {
      const whole = timesAndText(day)
      for (const name of ['start_date', 'end_date', 'content'] as const)
        if (form[name] === listed[name]) form[name] = whole[name]
      if (poster.path === listed.poster) poster.take(day.ThemeImg)
    }
    if (untouched) asSaved()
  }
  if (item) void complete(item.Guid)

  win.on(planInfo, ({ item: plan }) => {
    if (!plan) return
    form.planTime = plan.PlanTime ?? ''
    form.planGuid = plan.Guid ?? ''
    form.themeTitle = plan.ThemeTitle ?? ''
    form.meetingAddress = plan.ActivePlace ?? ''
    form.host = plan.HostUserName ?? ''
    form.content = plan.PlanDesc ?? ''
  })
  win.on(personInfo, (chosen) => {
    form.member = chosen.member
    pushMember = chosen.pushMember
  })

  /** Choosing a month removes the link to a plan. */
  async function chooseMonth() {
    const month = await pickPlanMonth(win, form.planTime)
    if (month) Object.assign(form, { planTime: formateDateYYYYMtoYYYYMM(month), planGuid: '' })
  }

  const { run } = useThemeDayAction({
    checks: () => [
      [!form.planTime, '请选择相关联的计划时间'],
      lineCheck('活动主题', form.themeTitle.trim()),
      lineCheck('会议地点', form.meetingAddress),
      lineCheck('主持人', form.host),
      [!form.start_date, '开始时间不能为空'],
      [!form.end_date, '结束时间不能为空'],
      [!form.member.length, '参会人员不能为空'],
      [!plainText(form.content), '活动内容不能为空'],
    ],
    waiting: PUBLISHING,
    lookIn: '本支部主题党日',
    send: () =>
      postJson(item ? api.ZTDR_NOTICE_UPDATE : api.ZTDR_NOTICE_PUBLISH, {
        Token,
        PlanGuid: form.planGuid,
        PlanTime: form.planTime,
        ThemeTitle: form.themeTitle,
        Themedesc: form.content,
        HostUserName: form.host,
        AttendUserCount: form.member.length,
        StartTime: form.start_date,
        EndTime: form.end_date,
        AddressEntity: { ActivityPlace: form.meetingAddress },
        SignList: form.member,
        ThemeImg: poster.path,
        Guid: item?.Guid,
      }),
    done({ EntityT }) {
      refreshOwnLists(win)
      if (item) win.fire('party/ztdr/plan_detail', 'refreshData')
      else if (EntityT?.Guid) void sameToNotice(EntityT.Guid, form.themeTitle, pushMember, form.content)
      win.toast(publishedText(!!item))
      win.leave()
    },
  })
  win.on(postNotice, () => run())

  return { form, poster, chooseMonth }
}
