/*
 * Loads activities page by page and drives the screen that narrows them by category.
 * useActivityList calls its scope function for every page, so a caller changes what the function
 * reads and then restarts the list. useCategoryList works that way: the category tree loads, its
 * first category is chosen, and this choice sets the second-level identifier and starts the list.
 * The host's title is connected by events, one that toggles the menu and one that carries the
 * chosen name back.
 */
import { computed, ref } from 'vue'
import { useDetail } from '@/components/detail'
import { deniedText } from '@/components/denial'
import { unlessRefused } from '@/components/failure'
import { type ListOptions, pageOf, usePagedList } from '@/components/pagedList'
import { rowsOf } from '@/core/replies'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { PAGE_SIZE } from './constants'
import { useActivityEndpoints } from './endpoints'
import { changeCate, showList } from './events'
import type { ActivityCategory } from './records'
import { useAsk } from './requests'

interface Scope {
  CategoryGuid?: string
  /** 1 for the user's branch only. */
  DataType: 0 | 1
  /** 1 for venues. */
  IsPublic?: 0 | 1
}

/** The list is empty without a scope. "denied" tells users that they may not see it. */
export function useActivityList(scope: () => Scope | 'denied' | undefined, options?: ListOptions) {
  const ask = useAsk()
  const { LOGIN_TOKEN } = useServices()
  const { activityList } = useActivityEndpoints()
  return usePagedList(async (pageIndex) => {
    const asked = scope()
    if (!LOGIN_TOKEN || asked === 'denied') return { rows: [], placeholder: deniedText() }
    if (!asked) return { rows: [] }
    // CategoryGuid goes out empty unless the scope has that key, because the scope is spread after
    // it.
    const answer = await ask(activityList, { CategoryGuid: '', ...asked, pageSize: PAGE_SIZE, pageIndex })
    return pageOf(answer, PAGE_SIZE)
  }, options)
}

/** The activities of one second-level category; the first level is chosen from the host's title. */
export function useCategoryList() {
  const win = useWindow()
  const ask = useAsk()
  const { LOGIN_TOKEN } = useServices()
  const { activityCateList } = useActivityEndpoints()
  const category = ref<ActivityCategory>()
  const CategoryGuid = ref('')

  const list = useActivityList(
    () => (CategoryGuid.value ? { CategoryGuid: CategoryGuid.value, DataType: 0 } : undefined),
    { waits: true },
  )

  const { item: tree, state } = useDetail(async () => {
    if (!LOGIN_TOKEN) return { placeholder: deniedText() }
    const answer = unlessRefused(await ask(activityCateList))
    if (!answer.ok) return answer
    const item = rowsOf(answer.body)
    if (!item[0]) return {}
    // Only while nothing is chosen: loading the tree again keeps the user's category.
    if (!category.value) chooseCategory(item[0])
    return { item }
  })

  function chooseKind(Guid: string) {
    // Set before the restart, since the list reads it when it asks for the first page.
    CategoryGuid.value = Guid
    void list.restart()
  }

  function chooseCategory(chosen: ActivityCategory) {
    // Without this, choosing the present category again would put its kind back to the first one.
    if (category.value && chosen.Guid === category.value.Guid) return
    category.value = chosen
    // A category without a second level gives an empty identifier, which leaves the list empty.
    chooseKind(chosen.CategorySonList?.[0]?.Guid ?? '')
    win.fireHost(changeCate, { cate: chosen.CategoryName })
  }

  const menuOpen = ref(false)
  // The menu can't open before the tree is there; the next tap closes it.
  win.on(showList, () => (menuOpen.value = !menuOpen.value && !!tree.value))

  const kinds = computed(() => category.value?.CategorySonList ?? [])
  return { list, tree, state, category, kinds, CategoryGuid, menuOpen, chooseCategory, chooseKind }
}
