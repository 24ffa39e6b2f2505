/*
 * Checks where the service addresses come from and how long a page keeps them. `store` writes the
 * general list and a signed-in user's own entry, `readBases` merges the two, and `openPage` gives
 * a window in which `useServices` can be called. Storage and settings are reset before each test,
 * as both feed the result.
 */
import { beforeEach, expect, test } from 'vitest'
import { createApp } from 'vue'
import defaults from '../../public/settings.json'
import { setSettings } from '@/runtime/settings'
import { local } from '@/runtime/stores'
import { makeNode } from '@/runtime/tree'
import { PageWindow, windowKey } from '@/runtime/window'
import { type SystemUrlEntity, saveUCUserInfo } from './records'
import { SYSTEM_URL_LIST, readBases, useServices } from './services'

beforeEach(() => {
  localStorage.clear()
  setSettings(defaults)
})

/**
 * An argument left undefined writes nothing and removes nothing. The last test relies on this: it
 * signs a user in while the list stays stored.
 */
const store = (list: object | undefined, own: SystemUrlEntity | undefined) => {
  if (list) local.set(SYSTEM_URL_LIST, JSON.stringify(list))
  if (own)
    saveUCUserInfo({
      Token: 't',
      EntityT: {
        Id: 1,
        Guid: 'g',
        LoginName: '',
        TrueName: '',
        Mobile: '',
        Roles: '12',
        SystemUrlEntityList: [own],
      },
    })
}

/**
 * The branch and document addresses can be overridden by a user's own entry; the platform address
 * can't.
 */
const LIST = {
  gudoapiurl: 'https://list',
  morugudoapiurl: 'https://documents',
  rutzapiurl: 'https://platform',
}

// After the title come the list, the user's own entry, and the branch and document addresses
// expected from them. An empty text or a null falls through to the next source, and in the end to
// ''.
test.each([
  ["the user's own address wins", LIST, { gudoapiurl: 'https://own' }, 'https://own', 'https://documents'],
  [
    'an empty own address does not count',
    LIST,
    { gudoapiurl: '', morugudoapiurl: 'https://mine' },
    'https://list',
    'https://mine',
  ],
  [
    'other keys of the own entry are ignored',
    LIST,
    { rutzapiurl: 'https://elsewhere' },
    'https://list',
    'https://documents',
  ],
  ['without a list the own address still works', undefined, { gudoapiurl: 'https://own' }, 'https://own', ''],
  ['nothing stored leaves them empty', undefined, undefined, '', ''],
  ['a null in the list does not count', { gudoapiurl: null }, undefined, '', ''],
])('service bases: %s', (_, list, own, branch, documents) => {
  store(list, own)
  const bases = readBases()
  // `requestUrl` has to follow the branch address, wherever that came from.
  expect([bases.GUDO_API_URL, bases.requestUrl, bases.MORU_GUDO_API_URL]).toEqual([branch, branch, documents])
  expect(bases.RUTZ_API_URL).toBe(list === LIST ? LIST.rutzapiurl : '')
  expect(bases.BASE_COMMON_URL).toBe(defaults.hosts.BASE_COMMON_URL)
})

// `SCAN_URL` is read from `spareurl`; a list that has only `scanurl` leaves it empty.
test('the QR handler is known only by its own key', () => {
  store({ scanurl: 'https://scan' }, undefined)
  expect(readBases().SCAN_URL).toBe('')
  store({ spareurl: 'https://scan' }, undefined)
  expect(readBases().SCAN_URL).toBe('https://scan')
})

/** What the page of a new window gets from `useServices`. */
function openPage() {
  const node = { id: 'a', page: 'a', kind: 'page', extras: {}, placement: {} } as const
  // `useServices` finds its window by injection, so the app provides one under `windowKey`, and
  // `runWithContext` allows injecting outside a component.
  const app = createApp({}).provide(
    windowKey,
    new PageWindow(makeNode({ ...node, shown: true, animated: false })),
  )
  // Returned uncalled, so that a test decides when the window first reads, and can ask the same
  // window again.
  return () => app.runWithContext(useServices)
}

test('a page keeps the addresses and the token it opened with, whoever signs in meanwhile', () => {
  store(LIST, undefined)
  const before = openPage()
  // This call also makes the first window read its services. Without it the window would read only
  // after the sign-in below, and would get the new address and token.
  expect(before().COMMON_HEADER_POST.Authorization).toBeUndefined()
  store(undefined, { gudoapiurl: 'https://own' })
  // The first window answers from what it has read; the second reads now and finds the user's own
  // address and token.
  const opened = [before(), openPage()()]
  expect(opened.map(({ bases }) => bases.GUDO_API_URL)).toEqual(['https://list', 'https://own'])
  expect(opened.map(({ COMMON_HEADER_POST }) => COMMON_HEADER_POST.Authorization)).toEqual([undefined, 't'])
})
