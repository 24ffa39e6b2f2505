import { onUnmounted, ref } from 'vue'

/** Milliseconds in which a new window comes to rest and most answers arrive. */
const PROMPT = 400

/** True for a component's first moment. A sign of loading that is gone again so soon would only flash. */
export function useJustBegun() {
  const justBegun = ref(true)
  const timer = setTimeout(() => (justBegun.value = false), PROMPT)
  onUnmounted(() => clearTimeout(timer))
  return justBegun
}
