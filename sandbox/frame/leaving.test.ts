/*
 * Checks that services still answer after people leave, close their account, change their name or
 * move to another branch. `ask` calls a route's handler directly, so refusals and errors reach the
 * tests as exceptions. The first test tries the reading addresses around each change; the second
 * follows one member's move and compares the payments of both branches.
 */
import { expect, test } from 'vitest'
import { encipher } from './cipher'
import { Call, Refusal } from './call'
import { addresses, findRoute } from './routes'
import { World } from './world'
import { removePerson } from '../seed/all'
import { globalId, memberId, newToken, usePeople } from '../seed/people'

const BRANCH = '/party-branch/moru/v1'

/**
 * A fixed time keeps the months and years named below in step with the world's clock.
 */
const newWorld = () => new World({ now: Date.parse('2026-12-26T10:00:00+08:00') })
const personIn = (world: World, name: string) => usePeople(world).find((one) => one.name === name)!

interface Reply {
  EntityT?: Record<string, unknown>
  EntityListT?: { PartyMemberName: string; TotalAmount: string }[]
  ValidateToken?: string
}

/** What a service answers to somebody, without the wrapping of a request. */
async function ask(world: World, who: string, path: string, fields: object = {}) {
  const me = personIn(world, who)
  const { handler, params } = findRoute(path)!
  // `fields` come last, so a test can replace the values before them. A page size of 100 is used
  // in place of the default 10, to get longer lists in one call.
  const all = { Token: newToken(world, me), userId: globalId(me), PageSize: 100, ...fields }
  return (await handler(new Call(world, '', path, params, all, [], {}))) as Reply
}

const remove = (world: World, administrator: string, name: string) =>
  ask(world, administrator, `${BRANCH}/delete/partymember/infor/guid`, {
    Guid: personIn(world, name).guid,
    ReasonId: 1,
  })

/**
 * Reading addresses are picked by their wording. '/delete/partymember/infor/guid' matches on
 * 'info' but is dropped for 'del', so that the walk does not remove anybody.
 */
const READS = addresses().filter(
  (path) => /get|list|detail|info|fetch/i.test(path) && !/del|add|edit|publish|post\/|put\/|sms/i.test(path),
)

/** The addresses that fail, rather than answer or refuse. */
async function failures(world: World, who: string) {
  const failed: string[] = []
  for (const path of READS)
    await ask(world, who, path, { ApplyTime: '2026-11', PostTime: '2026' }).catch((error: unknown) => {
      // A refusal is a regular answer, such as the one for an empty list. Other errors mean that
      // the handler broke.
      if (!(error instanceof Refusal)) failed.push(`${path}: ${String(error)}`)
    })
  return failed
}

// Each case gives its title, the name of the reader and the change. The reader is looked up by
// name after the change, so the renaming case gives the new name.
test.each<[string, string, (world: World) => unknown]>([
  ['an author of activities has left', '王秀兰', (world) => remove(world, '王秀兰', '孙志远')],
  ['the holder of the collection account has left', '罗雅琴', (world) => remove(world, '罗雅琴', '何俊峰')],
  [
    'the creator of a work room has closed the account',
    '王秀兰',
    (world) => removePerson(world, personIn(world, '朱永福')),
  ],
  [
    'the administrator has another name',
    '王兰',
    (world) => {
      const { identityNumber, ...me } = personIn(world, '王秀兰')
      return ask(world, me.name, `${BRANCH}/put/modify/login/partymember/infor`, {
        PartyMemberID: memberId(personIn(world, me.name)),
        PartyMemberName: '王兰',
        Mobile: me.mobile,
        BirthDay: me.birthday,
        GenderCode: 2,
        IdCard: encipher(identityNumber),
      })
    },
  ],
])('every list answers when %s, seen before or not', async (_, reader, change) => {
  // Both worlds start equal, but `seen` has answered the reads before the change and `fresh` has
  // not. This shows whether a result depends on earlier reads.
  const [fresh, seen] = [newWorld(), newWorld()]
  // The new name doesn't exist before the change, so the old one must be used here.
  expect(await failures(seen, reader === '王兰' ? '王秀兰' : reader)).toEqual([])
  for (const world of [fresh, seen]) {
    await change(world)
    expect(await failures(world, reader)).toEqual([])
  }
})

test('who moves to another branch owes the same months there, and leaves the records where they were', async () => {
  const world = newWorld()
  const [river, hill] = ['王秀兰', '刘桂英']
  // Taken before the removal, because the form of the new branch needs them afterwards.
  const { guid: Guid, mobile: Mobile, identityNumber: IdCard } = personIn(world, '马春花')
  const paid = async (who: string) => {
    const { EntityListT = [] } = await ask(world, who, `${BRANCH}/get/payment/year/record/list`, {
      PostTime: 2026,
    })
    // Keeps the names whose total isn't zero, sorted so that the order of the list doesn't matter.
    return EntityListT.flatMap((one) => (Number(one.TotalAmount) ? one.PartyMemberName : [])).sort()
  }
  const before = [await paid(river), await paid(hill)]

  await remove(world, river, '马春花')
  // Joining needs a token for the phone, a second one for the code, and the code itself. The code
  // is requested right before the form is sent, so it is the world's last message.
  const known = await ask(world, hill, '/user-centre/moru/v1/post/user/verifymobile', { Mobile })
  const code = await ask(world, hill, '/user-centre/moru/v1/get/mobile/verify', { Mobile })
  await ask(world, hill, '/party-branch/moru/v2/put/addto/partymember', {
    PartyMemberName: '马春花',
    Mobile,
    IdCard,
    ValidateMemberGuid: Guid,
    ValidateMobileToken: known.EntityT?.ValidateToken,
    ValidateCodeToken: code.ValidateToken,
    ValidateCode: world.messages.at(-1)?.code,
  })

  expect([await paid(river), await paid(hill)]).toEqual(before)
  const { EntityT } = await ask(world, '马春花', `${BRANCH}/get/login/partymeber/memberguid`)
  // The two values agree: after August, the months up to the world's December are 4.
  expect(EntityT).toMatchObject({
    OrganizShortName: '云山村党支部',
    PaymentMonth: 4,
    WSJFEndTime: '2026年08月',
  })
})
