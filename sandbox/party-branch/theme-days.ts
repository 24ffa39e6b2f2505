/*
 * Runs a theme day from its notice to its summary, with likes and comments along the way. An
 * administrator sends the notice, members read, like and discuss it, and the administrator then
 * publishes a summary, which is required before the day can be copied into the meetings. Handlers
 * change the stored day objects in place, and replies are built afresh from them. Changes to the
 * notice or summary pass through changeableDay, which refuses archived days.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, one, paged } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { takeOut } from '../frame/rows'
import { timeIn } from '../frame/times'
import { DAY } from '../frame/world'
import { baseBranches } from '../seed/branches'
import { ABSENT, MEETING_TYPES, SIGNED, useMeetings } from '../seed/meetings'
import { globalId, membersOf, usePeople } from '../seed/people'
import { EXPECTED, useThemeDays, type ThemeDay } from '../seed/theme-days'
import { hasSigned, isArchived, managedDay, themeDay, themeDayRecord } from './theme-day-record'

/**
 * The filter makes a new array, so sorting by latest start leaves the stored order alone.
 */
function listOf(call: Call, fits: (day: ThemeDay) => unknown) {
  const days = useThemeDays(call.world)
    .days.filter(fits)
    .sort((one, other) => other.start - one.start)
  return paged(call, days, (day) => themeDayRecord(call, day))
}

function spanOf(call: Call) {
  const [start = NaN, end = NaN] = ['StartTime', 'EndTime'].map((name) => timeIn(call.text(name)))
  // Comparisons with NaN are false, so the negated form refuses a time that came out as NaN as
  // well as an end equal to or before the start. Writing start >= end instead would let NaN
  // through.
  if (!(start < end)) throw new Refusal('活动时间不正确')
  return { start, end }
}

/**
 * The notice as it was sent. Participants who were invited before keep their attendance, and an empty `PlanGuid`
 * keeps the plan.
 */
function noticeOf(call: Call, before?: ThemeDay) {
  call.need('ThemeTitle', 'PlanTime', 'Themedesc')
  const { branch } = signedInAdministrator(call).member
  // These are global ids, matched against globalId(person) below. Filtering the people by them
  // drops unknown ids and counts a repeated id once. Someone left out of the new list loses their
  // attendance too.
  const asked = call.list<{ UserGloabId: string }>('SignList').map(({ UserGloabId }) => UserGloabId)
  // Only a plan of the administrator's own branch is accepted. Any other guid counts as no plan
  // given, so an edit keeps the earlier plan and a new notice has none.
  const plan = useThemeDays(call.world).plans.find(
    (one) => one.guid === call.text('PlanGuid') && one.branch === branch,
  )
  // A PlanTime of '2024年05月' is stored as '2024-05', the form that planRecord turns back for
  // display.
  return {
    plan: plan ?? before?.plan,
    title: call.text('ThemeTitle'),
    month: call.text('PlanTime').replace('年', '-').replace('月', ''),
    place: (call.value('AddressEntity') as { ActivityPlace?: string } | undefined)?.ActivityPlace ?? '',
    host: call.text('HostUserName'),
    text: call.text('Themedesc'),
    poster: call.text('ThemeImg'),
    ...spanOf(call),
    participants: usePeople(call.world)
      .filter((person) => asked.includes(globalId(person)))
      .map(
        (person) => before?.participants.find((one) => one.person === person) ?? { person, status: EXPECTED },
      ),
  }
}

function changeableDay(call: Call) {
  const day = managedDay(call)
  if (isArchived(call, day)) throw new Refusal('该活动已归档，不能修改')
  return day
}

export const routes: Routes = {
  '/moru/v1/get/themeparty/list': (call) => {
    const { branch } = signedInMember(call).member
    // The code is used as a prefix, so a branch is listed together with those whose codes extend
    // its own: '01' also takes in '0102'.
    const code = call.number('IsMyorganiz') ? branch.OrganizCode : call.text('OrganizCode')
    // IsToday really means a start later than seven days ago, which includes days still to come.
    const since = call.number('IsToday') ? call.world.now() - 7 * DAY : 0
    // Zero asks for both kinds, 1 for days without a summary and 2 for days with one.
    const kind = call.number('ThemeType')
    return listOf(
      call,
      (day) =>
        day.branch.OrganizCode.startsWith(code) &&
        day.start > since &&
        (!kind || kind === (day.summary ? 2 : 1)),
    )
  },
  '/moru/v1/get/personal/join/themeparty/list': (call) => {
    signedInMember(call)
    // A DataType of -1 lists the days the person was invited to, signed or not. Other values must
    // equal the flag for having signed.
    const kind = call.number('DataType')
    return listOf(call, ({ participants }) =>
      participants.some(
        (one) =>
          globalId(one.person) === call.text('UserGloabId') && (kind === -1 || kind === flag(hasSigned(one))),
      ),
    )
  },
  '/moru/v1/get/themepartyday/organiz/list': (call) => {
    signedInMember(call)
    const rows = baseBranches(call.world)
      .map((branch) => {
        // Likes and views are summed afresh from the branch's days, so deleting a day lowers the
        // totals. A branch without days gets 0 for both.
        const days = useThemeDays(call.world).days.filter((day) => day.branch === branch)
        return {
          OrganizName: branch.OrganizName,
          OrganizCode: branch.OrganizCode,
          Secretary:
            membersOf(call.world, branch.OrganizID).find(({ member }) => member.secretary)?.name ?? '',
          LikesCount: days.reduce((sum, { likes }) => sum + likes.size, 0),
          ClickRateCount: days.reduce((sum, { views }) => sum + views, 0),
        }
      })
      .sort((one, other) => other.ClickRateCount - one.ClickRateCount)
    return paged(call, rows)
  },
  '/moru/v1/get/themeparty/detail': (call) => {
    signedInMember(call)
    const day = themeDay(call)
    // The count goes up before the record is built, so the reply includes this view: 7 views and
    // an IsClick of 1 give a ClickRate of 8.
    day.views += call.number('IsClick')
    return { ...one(themeDayRecord(call, day)), SystemTime: call.world.now() }
  },

  '/moru/v2/get/themeparty/add': (call) => {
    const author = signedInAdministrator(call)
    const Guid = randomUUID()
    // No earlier day is passed to noticeOf, so the invited people all start as EXPECTED.
    useThemeDays(call.world).days.push({
      ...noticeOf(call),
      guid: Guid,
      branch: author.member.branch,
      author,
      posted: call.world.now(),
      likes: new Set(),
      views: 0,
      comments: [],
    })
    return one({ Guid })
  },
  '/moru/v2/get/themeparty/edite': (call) => {
    const day = changeableDay(call)
    // noticeOf reads the old participants before the assignment replaces them. Likes, views,
    // comments and any summary are not in the notice and stay.
    Object.assign(day, noticeOf(call, day))
    return done
  },
  '/moru/v1/get/themeparty/list/del': (call) => {
    const { days } = useThemeDays(call.world)
    takeOut(days, managedDay(call))
    return done
  },
  '/moru/v1/post/themeparty/meeting/publish': (call) => {
    call.need('Meetingdesc')
    const summary = { text: call.text('Meetingdesc'), photos: call.list('FileEntityList') }
    // Publishing again replaces the earlier summary. The times are sent anew as well, and since
    // archiving counts from the end, a later end also moves the archive date.
    Object.assign(changeableDay(call), { ...spanOf(call), poster: call.text('ThemeImg'), summary })
    return done
  },
  '/moru/v1/post/themeparty/to/shyk': (call) => {
    const { guid, branch, title, place, start, end, poster, author, participants, summary } = managedDay(call)
    const meetings = useMeetings(call.world)
    const type = call.text('meetType')
    if (!summary || !MEETING_TYPES[type]) throw new Refusal('无法同步到三会一课')
    // The meeting takes over the day's guid, and that shared guid is what reveals a second copy.
    if (meetings.some((one) => one.guid === guid)) throw new Refusal('请勿重复同步')
    // From here on the meeting is separate: it starts with its own likes, clicks and comments, and
    // attendance is reduced to signed or absent, late signers counting as signed. A summary
    // published later does not reach it.
    meetings.push({
      guid,
      branch,
      type,
      title,
      start,
      end,
      poster,
      address: place,
      posted: call.world.now(),
      author: author.name,
      attendees: participants.map((one) => ({ ...one, flag: hasSigned(one) ? SIGNED : ABSENT })),
      minutes: {
        fields: { MeetingContent: summary.text },
        photos: summary.photos,
        observers: call.list<{ Observer: string }>('ShykObserverList').map(({ Observer }) => Observer),
      },
      likes: new Set(),
      clicks: 0,
      comments: [],
    })
    return done
  },

  '/moru/v1/post/themepartyday/likes/or/thumbsup': (call) => {
    const me = signedInMember(call)
    const { likes } = themeDay(call)
    // Set.delete returns true only if the member was there, so one request both takes back an
    // existing like and gives a new one.
    if (!likes.delete(me)) likes.add(me)
    return done
  },
  '/moru/v1/get/themepartyday/discuss/list': (call) => {
    const me = signedInMember(call)
    const rows = themeDay(call).comments.map(({ guid, author, text, time }) => ({
      Guid: guid,
      PublishUserName: author.name,
      AddTime: time,
      DiscussDesc: text,
      IsPublisher: flag(author === me),
    }))
    // This list tells nothing but its rows.
    return { EntityListT: call.page(rows) }
  },
  '/moru/v1/post/themepartyday/discuss/publish': (call) => {
    call.need('DiscussDesc')
    const comment = { author: signedInMember(call), text: call.text('DiscussDesc'), time: call.world.now() }
    themeDay(call).comments.unshift({ ...comment, guid: randomUUID() })
    return done
  },
  '/moru/v1/get/themepartyday/discuss/del': (call) => {
    const me = signedInMember(call)
    // The request names just the comment, so the days are searched for it. The author is part of
    // the match, which means an unknown guid and someone else's comment end in the same refusal.
    for (const { comments } of useThemeDays(call.world).days) {
      const place = comments.findIndex(({ guid, author }) => guid === call.text('Guid') && author === me)
      if (place < 0) continue
      comments.splice(place, 1)
      return done
    }
    throw new Refusal('只能删除自己的评论', 403)
  },
}
