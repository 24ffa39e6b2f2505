import { onUnmounted, ref } from 'vue'

/** Milliseconds in which an answer feels prompt. */
const PROMPT = 150

/** True for a component's first moment. A sign of loading that is gone again so soon would only flash. */
export function useJustBegun() {
  const justBegun = ref(true)
  const timer = setTimeout(() => (justBegun.value = false), PROMPT)
  onUnmounted(() => clearTimeout(timer))
  return justBegun
}
