import { type Ref, ref, watch } from 'vue'
import { cache } from '@/runtime/stores'

/** What the user enters, kept under a key until it is published; without a key it ends with the form. */
export function useDraft<T>(key: string | undefined, fresh: T) {
  const draft = ref((key && cache.get<T>(key)) || fresh) as Ref<T>
  if (key) watch(draft, (value) => cache.set(key, value), { deep: true })
  return { draft, forget: () => key && cache.remove(key) }
}
