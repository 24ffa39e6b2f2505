/*
 * Loads an organisation's profile and lets the viewer walk down a tree of organisations. The last
 * step of `trail` determines the code that both the list of the level below and the profile are
 * requested with. `walk` replaces the trail and restarts both loads, and the summary is computed
 * from whichever profile has arrived.
 */
import { computed, ref } from 'vue'
import { itemOf, useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { cutTo, plainText } from '@/core/texts'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { Organisation } from '@/subjects/members/records'

/**
 * Takes a function, not a string, so that a restart asks for the organisation that is current by
 * then.
 */
export function useProfile(code: () => string) {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { PARTY_BRANCH_GET } = useMemberEndpoints()
  return useDetail(async () => itemOf(await getWrapped(PARTY_BRANCH_GET, { Token, OrganizCode: code() })))
}

const LONGEST_SUMMARY = 200

/** Leads down through the group's organisations. Text and list always belong to the last one in `trail`. */
export function useOrganisationTree() {
  const { getWrapped } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { ORGCODE_API } = useMemberEndpoints()
  const trail = ref<Organisation[]>([])
  // With an empty trail, as on the first load, the walk starts from the code in the settings.
  const code = () => trail.value.at(-1)?.OrganizCode ?? settings().PERMISSION_ORG_CODE

  const level = useDetail(async () => {
    // Kept for the whole load, since the trail may change while the answer is awaited.
    const asked = code()
    const answer = unlessRefused(await getWrapped(ORGCODE_API, { Token, TypeID: 0, OrganizCode: asked }))
    if (!answer.ok) return answer
    const rows = rowsOf(answer.body)
    // The reply holds the asked organisation along with those below it. Asked for A, rows A, A1
    // and A2 make the trail [A] and the list [A1, A2]. Filling the trail leaves `code()` at A, so
    // the profile needn't be loaded again.
    if (!trail.value.length) trail.value = rows.filter(({ OrganizCode }) => OrganizCode === asked)
    return { item: rows.filter(({ OrganizCode }) => OrganizCode !== asked) }
  })

  const profile = useProfile(code)
  // A text of exactly 200 characters is shown whole; from 201 on it is shortened and gets an
  // ellipsis, and `cut` tells the page that there is more.
  const summary = computed(() => {
    const { NewsContent } = profile.item.value ?? {}
    const text = NewsContent ? plainText(NewsContent) : '暂无组织概况'
    const cut = text.length > LONGEST_SUMMARY
    return { text: cut ? `${cutTo(text, LONGEST_SUMMARY)}…` : text, cut }
  })

  // The trail must be set before the restarts, because both loads read their code from it.
  function walk(steps: Organisation[]) {
    trail.value = steps
    void level.restart()
    void profile.restart()
  }

  return {
    trail,
    below: level.item,
    levelState: level.state,
    profile: profile.item,
    state: profile.state,
    summary,
    walk,
  }
}
