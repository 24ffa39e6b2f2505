import { type Ref, onScopeDispose, ref, watch } from 'vue'
import { cache, thisTab } from '@/runtime/stores'

/** What the user enters, kept under a key until it is published; without a key it ends with the form. */
export function useDraft<T>(key: string | undefined, fresh: T) {
  if (!key) return { draft: ref(fresh) as Ref<T>, keep: () => false, forget() {} }

  // Where two tabs write on one form, one of them moves to a place beside the key. Such a draft comes up in its turn.
  const beside = `${key}#`
  let place = [thisTab.get(key), key, ...cache.keys(beside)].find((one) => one && cache.get(one)) ?? key
  const stored = () => JSON.stringify(cache.get(place))
  let known = stored()
  let typed = false
  const isOthers = () => ![known, undefined].includes(stored())

  const draft = ref(cache.get<T>(place) || fresh) as Ref<T>

  /** Happens at every change; tells whether the store has taken it. */
  const keep = () => {
    if (isOthers()) place = beside + Math.random().toString(36).slice(2)
    thisTab.set(key, place)
    const kept = cache.set(place, draft.value)
    known = stored()
    typed = true
    return kept
  }
  watch(draft, keep, { deep: true })
  onScopeDispose(cache.onChangeElsewhere((changed) => changed === place && typed && isOthers() && keep()))

  function forget() {
    if (!isOthers()) cache.remove(place)
    typed = false
  }
  return { draft, keep, forget }
}
