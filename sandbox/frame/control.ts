/*
 * Carries out the operations by which a test steers or inspects its world. They read the given
 * world or change it in place, except `reset`, which hands a new one to `replace` because the
 * caller holds the reference.
 */
import { makeAll } from '../seed/all'
import { useBranches } from '../seed/branches'
import { allMembers } from '../seed/people'
import { Refusal, Sent } from './call'
import { matches, type Fault } from './faults'
import { homePage } from './home-page'
import { found } from './rows'
import { World, type Wishes } from './world'

/** The operations under `/sandbox/control`, and the page for people at `/sandbox`. */
export function control(
  world: World,
  operation: string,
  given: unknown,
  replace: (fresh: World) => void,
): object {
  const fields = given as Record<string, unknown>
  switch (operation) {
    case 'page':
      return new Sent('text/html; charset=utf-8', homePage(world))
    case 'fault':
      world.faults.push(given as Fault)
      return {}
    case 'clear':
      world.faults = []
      return {}
    case 'release':
      // `splice(0)` empties the list as it hands the requests over, so the next release counts
      // only those held since.
      return { count: world.held.splice(0).map((goOn) => goOn()).length }
    case 'sms':
      return world.messages.filter(({ phone }) => !fields.phone || phone === fields.phone)
    case 'requests':
      return world.requests.filter(({ path }) => matches(String(fields.path ?? ''), path))
    case 'clock':
      world.setClock(Number(fields.now))
      return {}
    case 'move': {
      makeAll(world)
      const { member } = found(
        allMembers(world).find(({ mobile }) => mobile === fields.phone),
        'No member',
      )
      // The comparison is strict: the id must arrive as a number, as the text '12' would match no
      // branch.
      const branch = useBranches(world).find(({ OrganizID }) => OrganizID === fields.OrganizID)
      member.branch = found(branch, 'No branch')
      return {}
    }
    case 'reset':
      // The wishes are spread last, so a `now` among them overrides the current time.
      replace(new World({ now: world.now(), ...(given as Wishes) }))
      return {}
    default:
      throw new Refusal(`No operation ${operation}`)
  }
}
