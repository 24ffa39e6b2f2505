import { takeOut } from '../frame/rows'
import { isSeed, type World } from '../frame/world'
import { leaveBranch, usePeople, type Person } from './people'

const modules = import.meta.glob<Record<string, unknown>>('./*.ts', { eager: true })

/** Makes the data that hasn't been needed yet. It is made from the first members, so it comes before their changes. */
export function makeAll(world: World) {
  for (const use of Object.values(modules).flatMap((module) => Object.values(module)))
    if (isSeed(use)) use(world)
}

export function removePerson(world: World, person: Person) {
  makeAll(world)
  takeOut(usePeople(world), person)
  leaveBranch(person)
}
