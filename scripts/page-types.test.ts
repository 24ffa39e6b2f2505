/*
 * Checks on one sample page that pageType copies a props type together with the local types it
 * needs, points imported names at numbered modules and leaves out what isn't used.
 */
import { expect, test } from 'vitest'
import { pageType } from './page-types'

test('a props type that uses types of the page and of other modules stands on its own', () => {
  const modules = ['@/core/other']
  const page = `
    <script lang="ts">
      import type { Row as NewsRow } from '../../../subjects/news/rows'
      import { unused } from '@/core/unused'
      interface Shown extends NewsRow<string> { parent?: Shown; rows: Kind[] }
      type Kind = 'a' | 'b'
      type Unused = number
    </script>
    <script setup lang="ts">
      import * as limits from '@/core/limits'
      const { kind = 'a' } = defineProps<{ shown: Shown; kind?: Kind; limits: typeof limits.most }>()
    </script>`
  expect(pageType('party/news/list', page, modules)).toEqual({
    props: '{ shown: Shown; kind?: Kind; limits: typeof Module1.most }',
    helpers: [
      "type Kind = 'a' | 'b'",
      'interface Shown extends Module2.Row<string> { parent?: Shown; rows: Kind[] }',
      'type Extras = { shown: Shown; kind?: Kind; limits: typeof Module1.most }',
    ],
  })
  // The module already in the list keeps number 0. The names are replaced from the last to the
  // first, so limits gets 1 before the rows module gets 2.
  expect(modules).toEqual(['@/core/other', '@/core/limits', '@/subjects/news/rows'])
})
