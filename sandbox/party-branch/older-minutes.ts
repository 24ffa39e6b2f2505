/*
 * Keeps meeting minutes as branch news in the MINUTES column, with an added meeting part for the
 * kind, the names and the time. Lists therefore use the same visibleNews and branchNewsRow as news
 * does, and edits pass through its ownItem. Adding and editing share written for the fields that a
 * caller may set.
 */
import type { FileEntity } from '@/core/uploads'
import type { Call, Routes } from '../frame/call'
import { done, many, paged } from '../frame/replies'
import { allow, signedInAdministrator, signedInMember } from '../frame/rights'
import { timeIn } from '../frame/times'
import { branchNewsRow, MINUTES, useBranchNews, visibleNews } from '../seed/branch-news'
import { guid } from '../seed/identifiers'
import { ownItem } from './news'

function written(call: Call) {
  call.need('MeetingThemeName', 'MeetingContent', 'MeetingTime')
  return {
    title: call.text('MeetingThemeName'),
    content: call.text('MeetingContent'),
    pictures: call.list<FileEntity>('FileEntityList'),
    attachments: call.list<FileEntity>('AttachEntityList'),
    meeting: {
      kind: call.text('MeetingTypeName'),
      names: call.text('MeetingSignNames'),
      time: timeIn(call.text('MeetingTime')),
    },
  }
}

export const routes: Routes = {
  '/moru/v1/get/partymeeting/list': (call) => {
    const minutes = visibleNews(call, signedInMember(call).member.branch, MINUTES)
    return paged(call, minutes, (item) => branchNewsRow(call, item))
  },
  '/moru/v1/get/meetingtype/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    // The position gives the ID: 11 for the first type and 12 for the second. Minutes store the
    // type's name rather than this ID.
    return many(['支部党员大会', '党小组会'].map((TypeName, order) => ({ ID: 11 + order, TypeName })))
  },
  '/moru/v1/post/partymeeting': (call) => {
    const { branch } = signedInAdministrator(call).member
    const items = useBranchNews(call.world)
    const time = call.world.now()
    const id = guid(`minutes ${items.length} ${time}`)
    // `time` is when the minutes were added; the meeting's own time is kept separately in
    // `meeting.time`.
    items.push({ ...written(call), guid: id, branch, column: MINUTES, time, example: false })
    return done
  },
  '/moru/v1/post/partymeeting/edit': (call) => {
    // ownItem is evaluated first, so the right to edit is settled before the fields are read.
    Object.assign(ownItem(call, call.text('MeetingGuid')), written(call))
    return done
  },
}
