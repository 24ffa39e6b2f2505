import { type Ref, ref, watch } from 'vue'
import { cache } from '@/runtime/stores'

/** What the user enters, kept under a key until it is published. Closing the form leaves it for the next time. */
export function useDraft<T>(key: string, fresh: T) {
  const draft = ref(cache.get<T>(key) || fresh) as Ref<T>
  watch(draft, (value) => cache.set(key, value), { deep: true })
  return { draft, forget: () => cache.remove(key) }
}
