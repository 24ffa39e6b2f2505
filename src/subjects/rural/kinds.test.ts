// @vitest-environment jsdom
import { expect, test } from 'vitest'
import { cache } from '@/runtime/stores'
import { type Category, categoryTree } from './kinds'

/**
 * Flattens the tree depth first, each parent before its children.
 */
const paths = (tree: Category[]): string[] =>
  tree.flatMap(({ path, children }) => [path.join('/'), ...paths(children)])

// Category 21 names parent 2, which level 1 lacks, so it and its child 211 drop out. The pid '1'
// still matches the id 1, as both are compared as strings.
test('the category tree leaves out orphans, and is empty while a level is missing', () => {
  cache.set('ajax_cache_supplyType_level1', [{ id: 1, pid: 0, name: '水果' }])
  cache.set('ajax_cache_supplyType_level2', [
    { id: 11, pid: '1', name: '柑橘' },
    { id: 21, pid: 2, name: '茄果' },
  ])
  expect(categoryTree()).toEqual([])
  cache.set('ajax_cache_supplyType_level3', [
    { id: 211, pid: 21, name: '番茄' },
    { id: 111, pid: 11, name: '脐橙' },
  ])
  expect(paths(categoryTree())).toEqual(['水果', '水果/柑橘', '水果/柑橘/脐橙'])
})
