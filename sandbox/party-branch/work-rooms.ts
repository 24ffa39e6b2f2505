/*
 * Manages work rooms, the people who join them and the notices they receive. A room holds its
 * entries, letters and developments, and an entry is a pending application until its joined flag
 * is set. Approval of a room is only a moment in time: nothing runs when it comes, but lists and
 * notices compare it with the clock. roomWith, findByGuid and rightIn are also the basis for
 * handling what is written in a room.
 */
import { randomUUID } from 'node:crypto'
import { posterUrl } from '../files/templates'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one, paged } from '../frame/replies'
import { allow, caller, signedIn, signedInMember } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { pictureUrl } from '../frame/uploads'
import type { Person } from '../seed/people'
import { useRoomNotices, useRooms, type Entry, type Room } from '../seed/work-rooms'

/** New rooms are approved by themselves after this time. */
const REVIEW_TIME = 60_000

/** The room that `field` identifies, directly or by something that belongs to it. */
export function roomWith(call: Call, field: string) {
  allow(call, 'COMMON_TOKEN')
  // One guid may belong to the room, an entry, a letter or a development, so callers can pass
  // whichever they have. They must still look up the row itself, because a match does not tell
  // which kind it was.
  const wanted = ({ guid }: { guid: string }) => guid === call.text(field)
  return found(
    useRooms(call.world).find((each) =>
      [each, ...each.entries, ...each.letters, ...each.developments].some(wanted),
    ),
    '该信息已不存在',
  )
}

export function findByGuid<Row extends { guid: string }>(rows: Row[], guid: string) {
  return found(
    rows.find((each) => each.guid === guid),
    '该信息已不存在',
  )
}

/**
 * 2 stands for the creator, who is tested first because the creator also has a joined entry.
 * Others get the flag for having joined, so a pending applicant counts as an outsider.
 */
export const rightIn = (room: Room, who?: Person) =>
  room.creator === who ? 2 : flag(room.entries.some(({ person, joined }) => joined && person === who))

function asCreator(call: Call, room: Room) {
  if (room.creator !== signedInMember(call)) throw new Refusal('只有工作室的创建人可以操作', 403)
  return room
}

function ownRoom(call: Call) {
  const rooms = useRooms(call.world)
  const me = caller(call)
  // A room the caller created takes precedence over one they merely joined. The result is
  // undefined if there is neither.
  return rooms.find((room) => rightIn(room, me) === 2) ?? rooms.find((room) => rightIn(room, me))
}

const record = (call: Call, room: Room) => ({
  Guid: room.guid,
  ...room.fields,
  CityCode: '',
  MyPublish: flag(room.creator === caller(call)),
})

function sentFields(call: Call): Room['fields'] {
  call.need('RoomName', 'Address', 'Duties')
  const names = ['RoomName', 'Province', 'City', 'District', 'Address', 'Duties', 'Adcode']
  return Object.fromEntries(names.map((name) => [name, call.text(name)])) as Room['fields']
}

function sentEntry(call: Call, joined: boolean): Entry {
  call.need('Duties', 'Dredentials')
  const person = signedInMember(call)
  // The name falls back to the person's own when none is sent.
  const [name, duties, credential] = [
    call.text('UserName') || person.name,
    call.text('Duties'),
    call.text('Dredentials'),
  ]
  return { guid: randomUUID(), person, name, duties, credential, joined }
}

/**
 * New notices go to the front. A time in the future keeps a notice hidden until then, because
 * ownNotices filters by the clock.
 */
const tell = (call: Call, person: Person, message: string, time = call.world.now()) =>
  useRoomNotices(call.world).unshift({ guid: randomUUID(), person, message, reason: '', time })

function ownNotices(call: Call) {
  const me = signedIn(call)
  return useRoomNotices(call.world).filter(({ person, time }) => person === me && time <= call.world.now())
}

export const routes: Routes = {
  '/moru/v1/get/workroom/list': (call) => {
    allow(call, 'COMMON_TOKEN')
    // A room stays out of the public list until its approval time has come. The caller's own room
    // is returned separately below and shows at once.
    const rooms = useRooms(call.world).filter(
      ({ fields, approved }) => approved <= call.world.now() && fields.District === call.text('DistrictName'),
    )
    const own = ownRoom(call)
    return {
      ...paged(call, rooms, (room) => record(call, room)),
      EntityT: own && record(call, own),
    }
  },
  '/moru/v1/post/workroom/add': (call) => {
    const entry = sentEntry(call, true)
    // Having joined another room counts too, and so does a created room that is still waiting for
    // approval.
    if (ownRoom(call)) throw new Refusal('您已有工作室，不能重复申请')
    // With a clock at 1,000,000 the room is approved at 1,060,000. The notice below carries the
    // same time, so the room and the news of its approval appear together.
    const [fields, approved] = [sentFields(call), call.world.now() + REVIEW_TIME]
    useRooms(call.world).unshift({
      guid: randomUUID(),
      creator: entry.person,
      fields,
      approved,
      entries: [entry],
      letters: [],
      developments: [],
    })
    tell(call, entry.person, `您创建“${fields.RoomName}”的申请已通过`, approved)
    return done
  },
  '/moru/v1/get/workroom/edite': (call) => {
    // The whole fields object is replaced, so each field must be sent again, even an unchanged
    // one.
    asCreator(call, roomWith(call, 'Guid')).fields = sentFields(call)
    return done
  },
  '/moru/v1/get/workroom/delete': (call) => {
    const rooms = useRooms(call.world)
    // Entries, letters and developments live inside the room and disappear with it.
    takeOut(rooms, asCreator(call, roomWith(call, 'Guid')))
    return done
  },

  '/moru/v1/get/workroom/enterlist': (call) => {
    const room = roomWith(call, 'Guid')
    const joined = call.number('EnterStatus') === 1
    // Pending applications are for the creator alone. Only that list carries the credential
    // picture; for joined representatives it is left blank.
    if (!joined) asCreator(call, room)
    const EnterList = call.page(room.entries.filter((entry) => entry.joined === joined)).map((entry) => ({
      Guid: entry.guid,
      UserGuid: entry.person.guid,
      UserName: entry.name,
      Duties: entry.duties,
      HeadPhotoUrl: pictureUrl(call, entry.person.headPhoto),
      Dredentials: joined ? '' : posterUrl(call, entry.credential),
      WorkroomGuid: room.guid,
    }))
    return one({ EnterList, Right: rightIn(room, caller(call)) })
  },
  '/moru/v1/post/workroom/enter/add': (call) => {
    const [{ entries }, entry] = [roomWith(call, 'WorkroomGuid'), sentEntry(call, false)]
    // A pending entry and a joined one both block another application, so a person has at most one
    // entry per room. The creator is covered by the entry made with the room.
    if (entries.some(({ person }) => person === entry.person)) throw new Refusal('您已提交过申请，请等待审核')
    entries.push(entry)
    return done
  },
  '/moru/v1/post/workroom/enter/check': (call) => {
    // The Guid is that of the entry, which also leads to its room. The same request decides on
    // applications and removes representatives who have already joined.
    const { entries, fields, creator } = asCreator(call, roomWith(call, 'Guid'))
    const entry = findByGuid(entries, call.text('Guid'))
    if (entry.person === creator) throw new Refusal('不能移除创建人')
    const agreed = call.number('State') === 1
    // This has to come before joined is set, or an accepted applicant would get no notice.
    // Removing someone who had already joined sends none.
    if (!entry.joined) tell(call, entry.person, `您入驻“${fields.RoomName}”的申请${agreed ? '已' : '未'}通过`)
    if (agreed) entry.joined = true
    else takeOut(entries, entry)
    return done
  },
  '/moru/v1/post/workroom/enter/edite': (call) => {
    const room = roomWith(call, 'Guid')
    const entry = findByGuid(room.entries, call.text('Guid'))
    // Representatives may edit their own entry, and the creator may edit any entry in the room.
    if (entry.person !== signedInMember(call)) asCreator(call, room)
    call.need('UserName', 'Duties')
    // The credential and the joined state are not touched, so an edit needs no new approval.
    Object.assign(entry, { name: call.text('UserName'), duties: call.text('Duties') })
    return done
  },

  '/moru/v1/get/workroom/msgbox/list': (call) =>
    many(
      call.page(ownNotices(call)).map(({ guid, message, reason, time }) => ({
        Guid: guid,
        Message: message,
        Reason: reason,
        AddTime: time,
      })),
    ),
  '/moru/v1/get/workroom/msgbox/delete': (call) => {
    const notices = useRoomNotices(call.world)
    // The search covers only the caller's own visible notices, but ownNotices returns a filtered
    // copy, so the removal has to be made on the full store.
    takeOut(notices, findByGuid(ownNotices(call), call.text('Guid')))
    return done
  },
}
