/*
 * Handles the letters that visitors send to a representative and the developments that
 * representatives publish. Both are stored inside their room, so a handler first gets the room
 * through roomWith, even when the request names only a letter or a development, and then picks the
 * row by guid. Answering letters is reserved for the person addressed, while developments may be
 * changed by any joined representative of the room.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { takeOut } from '../frame/rows'
import { served } from '../frame/uploads'
import type { Development, Letter, Room } from '../seed/work-rooms'
import { findByGuid, rightIn, roomWith } from './work-rooms'

// What is written in a work room: letters to its representatives, and their developments.

const letterRecord = ({ guid, question, name, time, answer }: Letter) => ({
  Guid: guid,
  Question: question,
  UserName: name,
  AddTime: time,
  IsRep: flag(!!answer),
  RepDesc: answer,
})

/**
 * A letter is addressed to an entry of the room, not to a person, so the entry is looked up first
 * and its person compared with the signed-in member.
 */
function asAddressee(call: Call, room: Room, entry: string) {
  if (findByGuid(room.entries, entry).person !== signedInMember(call))
    throw new Refusal('只有收信的代表可以操作', 403)
}

/**
 * The first file doubles as the cover image, and a development without files gets an empty one.
 */
function developmentRecord(call: Call, room: Room, { guid, title, text, files, time }: Development) {
  const FileEntityList = served(call, files)
  return {
    Guid: guid,
    DynamicTitle: title,
    DynamicDesc: text,
    DynamicImg: FileEntityList[0]?.FileUrl ?? '',
    OrganizName: room.fields.RoomName,
    AddTime: time,
    FileEntityList,
  }
}

/** The developments of a room, for its representatives only. */
function editableDevelopments(call: Call, field: string) {
  const room = roomWith(call, field)
  // rightIn is truthy for the creator and for joined representatives. Someone whose application is
  // still pending is refused.
  if (!rightIn(room, signedInMember(call))) throw new Refusal('您不是本工作室的代表，无权操作', 403)
  return room.developments
}

function sentDevelopment(call: Call) {
  call.need('DynamicTitle', 'DynamicDesc')
  return {
    title: call.text('DynamicTitle'),
    text: call.text('DynamicDesc'),
    files: call.list<{ FileUrl: string }>('FileEntityList'),
  }
}

export const routes: Routes = {
  '/moru/v1/post/workroom/milbox/add': (call) => {
    call.need('UserName', 'MobilePhone', 'Question')
    // EnterGuid does two jobs: it leads to the room and is kept as the letter's addressee, which
    // asAddressee checks later.
    roomWith(call, 'EnterGuid').letters.unshift({
      guid: randomUUID(),
      to: call.text('EnterGuid'),
      name: call.text('UserName'),
      mobile: call.text('MobilePhone'),
      question: call.text('Question'),
      answer: '',
      time: call.world.now(),
    })
    return done
  },
  '/moru/v1/post/workroom/milbox/rep': (call) => {
    call.need('Repdesc')
    // Guid is the letter's own, and roomWith finds the room that contains it.
    const room = roomWith(call, 'Guid')
    const letter = findByGuid(room.letters, call.text('Guid'))
    asAddressee(call, room, letter.to)
    // An empty answer marks an open letter, so a letter can be answered only once.
    if (letter.answer) throw new Refusal('该信件已回复')
    letter.answer = call.text('Repdesc')
    return done
  },
  '/moru/v1/get/workroom/milbox/list': (call) => {
    const room = roomWith(call, 'EnterGuid')
    asAddressee(call, room, call.text('EnterGuid'))
    // The room keeps the letters of all its representatives together. They are narrowed to this
    // one before paging, since paging first would give short or empty pages.
    return many(call.page(room.letters.filter(({ to }) => to === call.text('EnterGuid'))).map(letterRecord))
  },
  '/moru/v1/get/workroom/milbox/querylist': (call) => {
    const word = call.text('KeyWord')
    // Part of the name is enough, but a mobile number has to match in full.
    const found = roomWith(call, 'WorkroomGuid').letters.filter(
      ({ name, mobile }) => name.includes(word) || mobile === word,
    )
    return many(call.page(found).map(letterRecord))
  },
  '/moru/v1/get/workroom/milbox/detail': (call) =>
    one(letterRecord(findByGuid(roomWith(call, 'Guid').letters, call.text('Guid')))),

  '/moru/v1/get/workroom/dynamic/list': (call) => {
    const room = roomWith(call, 'WorkroomGuid')
    return many(call.page(room.developments).map((each) => developmentRecord(call, room, each)))
  },
  '/moru/v1/get/workroom/dynamic/detail': (call) => {
    const room = roomWith(call, 'Guid')
    return one(developmentRecord(call, room, findByGuid(room.developments, call.text('Guid'))))
  },
  '/moru/v1/post/workroom/dynamic/add': (call) => {
    // The right to publish is checked before the fields are read, and new developments go to the
    // front, so lists show the latest first.
    editableDevelopments(call, 'WorkroomGuid').unshift({
      guid: randomUUID(),
      ...sentDevelopment(call),
      time: call.world.now(),
    })
    return done
  },
  '/moru/v1/post/workroom/dynamic/update': (call) => {
    // The guid and the original time stay. The file list is replaced as a whole, so files to be
    // kept must be sent again.
    Object.assign(
      findByGuid(editableDevelopments(call, 'DynamicGuid'), call.text('DynamicGuid')),
      sentDevelopment(call),
    )
    return done
  },
  '/moru/v1/get/workroom/dynamic/delete': (call) => {
    // This is the room's own array, not a copy, so taking a row out of it removes the development
    // for good.
    const developments = editableDevelopments(call, 'Guid')
    takeOut(developments, findByGuid(developments, call.text('Guid')))
    return done
  },
}
