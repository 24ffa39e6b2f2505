import { type Ref, onScopeDispose, ref, watch } from 'vue'
import { cache, thisTab } from '@/runtime/stores'

/**
 * What the user enters, stored under a key until it is published. Without a key it is lost with the form. Nothing is
 * stored while it says what the form began with.
 */
export function useDraft<T>(key: string | undefined, fresh: T) {
  if (!key) {
    const draft = ref(fresh) as Ref<T>
    return { draft, begin: (filled: T) => void (draft.value = filled), keep: () => false, forget() {} }
  }

  // When two tabs fill in the same form, the second stores its draft under `key#…`. It is found by a later form, once
  // the draft under the key itself is gone.
  const besidePrefix = `${key}#`
  let place = [thisTab.get(key), key, ...cache.keys(besidePrefix)].find((one) => one && cache.get(one)) ?? key
  const stored = () => JSON.stringify(cache.get(place))
  let known = stored()
  let typed = false
  const isChangedElsewhere = () => ![known, undefined].includes(stored())

  const draft = ref(cache.get<T>(place) || fresh) as Ref<T>
  let begun = JSON.stringify(fresh)

  /** For a form that fills itself: its first entries, unless they were stored. */
  function begin(filled: T) {
    if (stored() === undefined) begun = JSON.stringify(filled)
    draft.value = filled
  }

  /** Stores the draft at every change. False when the store has no room. */
  const keep = () => {
    if (isChangedElsewhere()) place = besidePrefix + Math.random().toString(36).slice(2)
    thisTab.set(key, place)
    const kept = cache.set(place, draft.value)
    known = stored()
    typed = true
    return kept
  }
  watch(draft, () => (JSON.stringify(draft.value) === begun ? forget() : keep()), { deep: true })
  onScopeDispose(
    cache.onChangeElsewhere((changed) => changed === place && typed && isChangedElsewhere() && keep()),
  )

  function forget() {
    if (!isChangedElsewhere()) cache.remove(place)
    known = stored()
    typed = false
  }
  return { draft, begin, keep, forget }
}
