/*
 * Pins down which replies `entityOf` gives a record for.
 */
import { expect, test } from 'vitest'
import { entityOf } from './replies'

// A row's reply is spread over a success code, so the last row's 400 replaces the 200.
test.each<[string, object, unknown]>([
  ['a record', { EntityT: { Guid: 'a' } }, { Guid: 'a' }],
  ['a filled list', { Data: [1] }, [1]],
  ['an empty list', { Data: [] }, undefined],
  ['null', { EntityT: null }, undefined],
  ['a record under a refusal', { StateCode: 400, EntityT: { Guid: 'a' } }, undefined],
])('the record of a reply with %s', (_what, reply, record) =>
  expect(entityOf({ StateCode: 200, ...reply })).toEqual(record),
)
