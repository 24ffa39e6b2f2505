/*
 * Finds theme days, checks who may manage them and turns them into the record that clients
 * receive. Lists and the detail view share themeDayRecord, while changes start from managedDay.
 * Signing, archiving and status are derived from stored data at the time of the call, so nothing
 * has to be updated when a day ends.
 */
import { posterUrl } from '../files/templates'
import type { Call } from '../frame/call'
import { flag } from '../frame/replies'
import { ownBranch, signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { settings } from '../frame/settings'
import { pictureUrl } from '../frame/uploads'
import { DAY } from '../frame/world'
import { SIGNED, SIGNED_LATE, useThemeDays, type Participant, type ThemeDay } from '../seed/theme-days'

/**
 * A late signature counts as signed.
 */
export const hasSigned = ({ status }: Participant) => status === SIGNED || status === SIGNED_LATE

/**
 * The comparison is strict: a day that ended exactly 90 days ago is still open, and is archived
 * from the next instant.
 */
export const isArchived = (call: Call, { end }: ThemeDay) => end + 90 * DAY < call.world.now()

export function themeDay(call: Call, guid = call.text('Guid')) {
  return found(
    useThemeDays(call.world).days.find((one) => one.guid === guid),
    '该信息已不存在',
  )
}

/** The call's theme day, for an administrator of its branch. */
export function managedDay(call: Call) {
  const day = themeDay(call)
  ownBranch(signedInAdministrator(call), day.branch.OrganizID)
  return day
}

/**
 * ActiveStatus is 3 as soon as a summary exists, even before the end time. Without one it is 1
 * before the start, 2 from start to end with both bounds included, and 3 afterwards. IsLikes and
 * IsSign depend on the signed-in member, so the same day gives different records to different
 * callers.
 */
export function themeDayRecord(call: Call, day: ThemeDay) {
  const me = signedInMember(call)
  const now = call.world.now()
  return {
    Guid: day.guid,
    ThemeTitle: day.title,
    ThemeType: flag(!!day.summary),
    ActiveStatus: day.summary || now > day.end ? 3 : now < day.start ? 1 : 2,
    IsArchive: flag(isArchived(call, day)),
    ThemeImg: posterUrl(call, day.poster),
    Themedesc: day.text,
    Meetingdesc: day.summary?.text ?? '',
    FileEntityList: (day.summary?.photos ?? []).map((photo) => ({
      ...photo,
      FileUrl: pictureUrl(call, photo.FileUrl),
    })),
    OrganizName: day.branch.OrganizName,
    OrganizGloabId: day.branch.OrganizGloabId,
    Regionid: settings.KIVO_REGION_ID,
    PublishUserName: day.author.name,
    HeadPhotoUrl: pictureUrl(call, day.author.headPhoto),
    HostUserName: day.host,
    Address: day.place,
    AttendUserCount: day.participants.length,
    StartTime: day.start,
    EndTime: day.end,
    AddTime: day.posted,
    PlanTime: day.month,
    LikesCount: day.likes.size,
    IsLikes: flag(day.likes.has(me)),
    ClickRate: day.views,
    DiscussCount: day.comments.length,
    IsSign: flag(day.participants.some((one) => one.person === me && hasSigned(one))),
  }
}
