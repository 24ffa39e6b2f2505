/*
 * Publishes a branch's notices and records who signed in to them. Each notice carries a Map,
 * `signed`, from a person to the time and place of signing; present lists its entries and absent
 * lists the branch's members who are missing from it, so the two can't disagree. Lookups build on
 * each other: namedNotice finds, find adds the branch check and ownNotice asks for an
 * administrator. Both members signing in and administrators signing for others end in sign, which
 * refuses a second entry.
 */
import type { FileEntity } from '@/core/uploads'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one, paged } from '../frame/replies'
import { allow, caller, ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { timeIn } from '../frame/times'
import { pictureUrl, served } from '../frame/uploads'
import { guid } from '../seed/identifiers'
import { LENGTH, useOlderNotices, type OlderNotice } from '../seed/older-notices'
import { membersOf, type Person } from '../seed/people'

/**
 * NoticeGuid wins over Guid when a call has both. The result may be undefined, which lets callers
 * choose between refusing and trying something else.
 */
const namedNotice = (call: Call) =>
  useOlderNotices(call.world).find((notice) => notice.guid === (call.text('NoticeGuid') || call.text('Guid')))

/**
 * The default for `me` is evaluated only when no person is passed, so ownNotice can put the
 * administrator's check in its place.
 */
function find(call: Call, me = signedInMember(call)) {
  const notice = found(namedNotice(call), '通知不存在或已删除')
  ownBranch(me, notice.branch.OrganizID)
  return notice
}

const ownNotice = (call: Call) => find(call, signedInAdministrator(call))

/**
 * IsSignIn describes the caller, not the notice, so a row can be made only for a signed-in member.
 * NoticeType is 1101 for a theme day and 20 for other notices.
 */
const row = (call: Call, notice: OlderNotice) => ({
  Guid: notice.guid,
  NewsTitle: notice.title,
  NewsContent: notice.content,
  NoticePosition: notice.place,
  NoticeType: notice.themeDay ? 1101 : 20,
  StartTime: notice.start,
  EndTime: notice.end,
  PostTime: notice.time,
  SystemTime: call.world.now(),
  IsExample: flag(notice.example),
  IsSignIn: flag(notice.signed.has(signedInMember(call))),
  OrgName: notice.branch.OrganizShortName,
  ContentUrl: encodeURIComponent(`${call.base}/party-branch/moru/v1/get/notice/id`),
  FileEntityList: served(call, notice.pictures),
  AttachEntityList: served(call, notice.attachments),
})

/**
 * A Map keeps the order of insertion, so people appear in the order in which they signed.
 */
const present = ({ signed, branch }: OlderNotice) =>
  [...signed].map(([{ name }, { time, place }]) => ({
    PartyName: name,
    OrgName: branch.OrganizShortName,
    SignPosition: place,
    SingInTime: time,
  }))

/**
 * People are looked up in the Map by identity, so its keys must be the same objects that membersOf
 * returns; a copy of a person would be listed as absent.
 */
const absent = (call: Call, { signed, branch }: OlderNotice) =>
  membersOf(call.world, branch.OrganizID)
    .filter((person) => !signed.has(person))
    .map((person) => ({
      MemberGuid: person.guid,
      MemberName: person.name,
      Mobile: person.mobile,
      HeadPhotoUrl: pictureUrl(call, person.headPhoto),
    }))

function written(call: Call) {
  call.need('NewsTitle', 'NewsContent', 'StartTime')
  const start = timeIn(call.text('StartTime'))
  // Only 'moru_meetings' makes an ordinary notice; any other Optype, even an empty one, makes a
  // theme day. An end that is missing or gives no time becomes the start plus LENGTH. The sign-ins
  // aren't returned here, so an edit keeps them.
  return {
    themeDay: call.text('Optype') !== 'moru_meetings',
    title: call.text('NewsTitle'),
    content: call.text('NewsContent'),
    place: call.text('NoticePosition'),
    start,
    end: timeIn(call.text('EndTime')) || start + LENGTH,
    pictures: call.list<FileEntity>('FileEntityList'),
    attachments: call.list<FileEntity>('AttachEntityList'),
  }
}

function sign(call: Call, { signed }: OlderNotice, person: Person) {
  // Without this check a second call would overwrite the time and place of the first.
  if (signed.has(person)) throw new Refusal('已签到，请勿重复签到')
  signed.set(person, { time: call.world.now(), place: call.text('SignPosition') })
  return done
}

/** Undefined when the call names no older notice: today's meetings use the same address to sign in. */
export function signInToOlderNotice(call: Call) {
  // This has to come before find, which refuses an unknown notice and would keep the caller from
  // trying today's meetings.
  if (!namedNotice(call)) return undefined
  const notice = find(call)
  // Signing is still accepted at the exact moment of the end.
  if (notice.end < call.world.now()) throw new Refusal('会议已结束')
  return sign(call, notice, signedInMember(call))
}

export const routes: Routes = {
  '/moru/v1/get/notice/list': (call) => {
    const { branch } = signedInMember(call).member
    const notices = useOlderNotices(call.world).filter((notice) => notice.branch === branch)
    return paged(call, notices, (notice) => row(call, notice))
  },
  '/moru/v2/get/notice/infor/guid': (call) => one(row(call, find(call))),
  '/moru/v1/get/havesignedin/notice/member/list': (call) => many(present(find(call))),
  '/moru/v1/get/notsignin/notice/member/list': (call) => many(absent(call, find(call))),
  '/moru/v1/get/notice/id': (call) => {
    const asNews = namedNotice(call)
    // The pages for samples and for news send no user's token.
    if (asNews && !caller(call)) {
      // Without a user there is no row to make, so the reply is limited to the title, content and
      // time, with no attendance.
      allow(call, 'COMMON_TOKEN')
      return one({ NewsTitle: asNews.title, NewsContent: asNews.content, PostTime: asNews.time })
    }
    const notice = find(call)
    // The page gets pictures and attachments in one FileEntityList, replacing the pictures-only
    // list from row; AttachEntityList stays as well.
    return one({
      ...row(call, notice),
      FileEntityList: served(call, [...notice.pictures, ...notice.attachments]),
      SingInEntityList: present(notice),
      NoSingInEntityList: absent(call, notice),
    })
  },
  '/moru/v1/post/notice': (call) => {
    const { branch } = signedInAdministrator(call).member
    const notices = useOlderNotices(call.world)
    const time = call.world.now()
    const id = guid(`notice ${notices.length} ${time}`)
    // Added at the front, so the newest notice comes first in the list. Each notice needs a Map of
    // its own, or sign-ins would be shared.
    notices.unshift({ ...written(call), guid: id, branch, time, signed: new Map(), example: false })
    return done
  },
  '/moru/v1/put/modify/notice/infor': (call) => {
    Object.assign(ownNotice(call), written(call))
    return done
  },
  '/moru/v1/delete/notice/id': (call) => {
    const notices = useOlderNotices(call.world)
    takeOut(notices, ownNotice(call))
    return done
  },
  '/moru/v1/post/notices/helpother/singin': (call) => {
    // The end isn't checked on this path, so an administrator can still record somebody after the
    // meeting.
    const notice = ownNotice(call)
    const person = membersOf(call.world, notice.branch.OrganizID).find(
      (member) => member.guid === call.text('PartyMemberGuid'),
    )
    if (!person) throw new Refusal('党员不存在', 404)
    return sign(call, notice, person)
  },
}
