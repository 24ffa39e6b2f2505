/*
 * Checks how readScanned sorts scanned texts into console sign-ins, meetings, member IDs and
 * everything else. Before each test the settings and stored records are filled with made-up hosts,
 * since the answer depends on them as well as on the text. The rows then vary one part of an
 * address at a time, such as scheme, port, host, path or query, to show where a match ends.
 */
import { beforeEach, expect, test } from 'vitest'
import defaults from '../../../public/settings.json'
import { saveUCUserInfo } from '@/core/records'
import { SYSTEM_URL_LIST } from '@/core/services'
import { setSettings } from '@/runtime/settings'
import { local } from '@/runtime/stores'
import { readScanned } from './scanned'

/**
 * The # comes before any ?, so a text that starts with this never matches the console pattern,
 * which allows neither sign in the address before the query.
 */
const SITE = 'https://site.example/#/moru'
/**
 * The path has to end in this file name after a slash, and the query has to start with `qrguid`. A
 * row with another parameter in front of it reads as `other`.
 */
const LOGIN = '/userloginqrcode.ashx?qrguid=1'

beforeEach(() => {
  // Only this one host is replaced; the others keep their defaults. The meeting rows thus don't
  // depend on the value in settings.json.
  setSettings({ ...defaults, hosts: { ...defaults.hosts, QRCODE_PR_BF: SITE } })
  // The rows for branch.example rest on this record. Its address has https and no port, so :443
  // matches as the default port, while :444 and plain http don't.
  local.set(
    SYSTEM_URL_LIST,
    JSON.stringify({ Id: 20, gudourl: 'https://branch.example/api', spareurl: null }),
  )
  const EntityT = { Id: 1, Guid: '', LoginName: '', TrueName: '', Mobile: '', Roles: '12' }
  // A second host, from the user's own record. Plain http and port 8080 are accepted for it
  // because it is listed that way.
  const own = { gudomgrurl: 'http://own.example:8080' }
  saveUCUserInfo({ Token: 't', EntityT: { ...EntityT, SystemUrlEntityList: [own] } })
})

const other = { kind: 'other' }

// For a meeting, the Guid is what stands between the first and second =, so 'A-1=rest' gives
// 'A-1'. The marks of older meetings and of members count only in texts that aren't web addresses.
// A member text without '$@' still reads as `member`, with both parts empty.
test.each([
  [`https://branch.example${LOGIN}`, { kind: 'console' }],
  [`https://branch.example:443/web${LOGIN}`, { kind: 'console' }],
  [`http://own.example:8080${LOGIN}`, { kind: 'console' }],
  // The user's token must not go to any of these.
  [`http://branch.example${LOGIN}`, other],
  [`https://branch.example:444${LOGIN}`, other],
  [`https://branch.example.evil.example${LOGIN}`, other],
  [`https://branch.example@evil.example${LOGIN}`, other],
  [`https://evil.example/https://branch.example${LOGIN}`, other],
  [`https://evil.example\\@branch.example${LOGIN}`, other],
  [`http://${LOGIN}`, other],
  // Nor to any action of the platform's services but the console's own.
  ['https://branch.example/manage?PartyMemberGUID=1&x=userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/manage?PartyMemberGUID=1&x=/userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/delete?PartyMemberGUID=1#/userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/delete-userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/userloginqrcode.ashx?PartyMemberGUID=1&qrguid=1', other],
  ['https://branch.example/delete.ashx/userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/delete%2F..%2Fuserloginqrcode.ashx/userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/delete%252Fmember/userloginqrcode.ashx?qrguid=1', other],
  ['https://branch.example/web/..;/delete/userloginqrcode.ashx?qrguid=1', other],

  [`${SITE}?shykrandom=A-1`, { kind: 'meeting', Guid: 'A-1' }],
  [`${SITE}?shykrandom=A-1=rest`, { kind: 'meeting', Guid: 'A-1' }],
  [`${SITE}?NoDecode&1004&A-1&https%3A%2F%2Fbranch.example`, other],
  ['https://else.example/?shykrandom=A-1', other],
  ['SHYKQRCODEPR*&A-1', { kind: 'olderMeeting', NoticeGuid: 'A-1' }],
  ['https://else.example/SHYKQRCODEPR*&A-1', other],
  [
    'LDDYQRCODEPR*&36010019900618001X$@G-1',
    { kind: 'member', IdCard: '36010019900618001X', UserGuid: 'G-1' },
  ],
  ['LDDYQRCODEPR*&G-1', { kind: 'member', IdCard: '', UserGuid: '' }],
  ['你好', other],
])('%s', (text, scanned) => expect(readScanned(text)).toEqual(scanned))
