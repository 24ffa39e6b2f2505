/*
 * Keeps the entries of a notice form and sends them, either as a new notice or as a change to an
 * existing one. Entries come from typing, from a chosen plan, from the page of participants and,
 * for an edit, from the service. Before sending, the checks run and an edit catches up with the
 * stored notice; afterwards a new notice is also pushed to the chosen people. The poster has its
 * own reactive object, which is joined to the form wherever both must be loaded, compared or
 * restored.
 */
import { reactive, ref, toRefs } from 'vue'
import { unlessRefused } from '@/components/failure'
import { useRestored } from '@/components/restored'
import { useTakeOver } from '@/components/takeOver'
import { lineCheck } from '@/core/checks'
import { getYMDHMDate } from '@/core/dates'
import { formateDateYYYYMtoYYYYMM } from '@/core/months'
import { entityOf, rowsOf } from '@/core/replies'
import { plainText } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { PUBLISHING } from '@/subjects/meetings/requests'
import { type NoticePushUser, listedNotice, useNoticePush } from '@/subjects/notices/push'
import { personInfo, planInfo, postNotice } from './events'
import { pickPlanMonth, publishedText, useFilledForm } from './forms'
import { posterAt, usePoster } from './pictures'
import type { ZtdrActivity, ZtdrParticipant } from './records'
import { PageSize, useThemeDayAction, useThemeDayService } from './requests'

/**
 * What `load` gathers from two requests, and what `taken` turns into the fields of the form.
 */
interface Notice {
  day: ZtdrActivity
  member: ZtdrParticipant[]
}

/** Publishes a notice, or changes the one with this `Guid`. Its `month` stands in the list, and maybe nowhere else. */
export function useNoticeForm(Guid?: string, month = '') {
  const win = useWindow()
  const { getWrapped, postJson, Token, ...api } = useThemeDayService()
  const { sameToNotice } = useNoticePush('themeDay')
  const poster = usePoster(0)
  const form = reactive({
    planTime: '',
    planGuid: '',
    themeTitle: '',
    meetingAddress: '',
    host: '',
    start_date: '',
    end_date: '',
    content: '',
    member: [] as ZtdrParticipant[],
  })
  // Kept apart from the form, since loading a notice brings nothing for it: these people matter
  // just when a new notice is pushed.
  const pushMember = ref<NoticePushUser[]>([])

  // Both requests run side by side, and a failure of either fails the whole load. An edit sends
  // back the full list of participants, so a form without them would overwrite the stored list
  // with an empty one.
  async function load() {
    const [people, notice] = await Promise.all([
      getWrapped(api.ZTDR_PERSON_LIST, { Token, Guid, PageIndex: 1, PageSize: 1000 }).then(unlessRefused),
      getWrapped(api.ZTDR_NOTICE_DETAIL, { Token, Guid }).then(unlessRefused),
    ])
    if (!notice.ok) return notice
    if (!people.ok) return people
    const day = entityOf(notice.body)
    // Without a record `item` is undefined, and the form doesn't stand.
    return { item: day && { day, member: rowsOf(people.body) } }
  }

  // An empty `PlanTime` also falls back to the month from the list. Without a poster `posterAt`
  // adds no fields, so the current poster stays.
  const taken = ({ day, member }: Notice) => ({
    planTime: formateDateYYYYMtoYYYYMM(day.PlanTime || month),
    themeTitle: day.ThemeTitle ?? '',
    meetingAddress: day.Address ?? '',
    host: day.HostUserName ?? '',
    start_date: getYMDHMDate(day.StartTime),
    end_date: getYMDHMDate(day.EndTime),
    content: day.Themedesc ?? '',
    member,
    ...posterAt(day.ThemeImg),
  })

  const takeOver = useTakeOver()
  // Month and GUID are set together, so that the link always belongs to the month shown. The texts
  // go through `takeOver` instead of being assigned here.
  win.on(planInfo, ({ item: plan }) => {
    if (!plan) return
    form.planTime = plan.PlanTime ?? ''
    form.planGuid = plan.Guid
    void takeOver(form, {
      themeTitle: plan.ThemeTitle ?? '',
      meetingAddress: plan.ActivePlace ?? '',
      host: plan.HostUserName ?? '',
      content: plan.PlanDesc ?? '',
    })
  })
  win.on(personInfo, (chosen) => {
    form.member = chosen.member
    pushMember.value = chosen.pushMember
  })

  /** Choosing a month removes the link to a plan. */
  async function chooseMonth() {
    // Without a chosen month both the old month and the link to the plan stay.
    const month = await pickPlanMonth(win, form.planTime)
    if (month) Object.assign(form, { planTime: formateDateYYYYMtoYYYYMM(month), planGuid: '' })
  }

  // Looks for the notice on the first page of the branch's own list, by title and start, in case
  // the answer to publishing got lost. An edit doesn't use this, as its notice is in the list
  // anyway.
  function look() {
    const own = { OrganizCode: '', IsMyorganiz: 1, ThemeType: 0 }
    const query = { Token, ...own, Keyword: '', PageIndex: 1, PageSize }
    return listedNotice(win, () => getWrapped(api.ZTDR_LIST, query), form.themeTitle, form.start_date)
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
    sendsEntries: true,
    // The request body is built in the returned function, after catching up. Built earlier, it
    // would send old values over what colleagues have changed meanwhile.
    async prepare() {
      await catchUp()
      return () =>
        postJson(Guid ? api.ZTDR_NOTICE_UPDATE : api.ZTDR_NOTICE_PUBLISH, {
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
          Guid,
        })
    },
    arrived: Guid ? undefined : look,
    // Pushing needs the GUID that the service gave the new notice. It isn't awaited, so the page
    // closes without waiting for it.
    done({ EntityT }) {
      if (!Guid && EntityT?.Guid)
        void sameToNotice(EntityT.Guid, form.themeTitle, pushMember.value, form.content)
      win.toast(publishedText(!!Guid))
      win.leave()
    },
  })

  // `toRefs` joins form and poster into one object that writes through to both. Without a `load`,
  // as for a new notice, the form stands at once and `catchUp` does nothing. `run` can use
  // `catchUp` although it is declared here, because `prepare` runs later.
  const { stands, state, catchUp } = useFilledForm<Notice>({
    entered: () => [form, poster.path],
    load: Guid ? load : undefined,
    form: reactive({ ...toRefs(form), ...toRefs(poster) }),
    taken,
    together: ['start_date', 'end_date'],
    event: postNotice,
    publish: run,
  })

  // An edit has no key here, as its entries begin with what the service has stored.
  useRestored(Guid ? undefined : 'theme_day_notice', { ...toRefs(form), ...toRefs(poster), pushMember })

  return { stands, state, form, poster, chooseMonth }
}
