import { computed, ref } from 'vue'

/** The sum in a form, in yuan: what is `due` for the member and the months shown there, until somebody types another. */
export function useSum(due: () => string, given?: string) {
  const typed = ref(given)
  return {
    sum: computed({ get: () => typed.value ?? due(), set: (text) => void (typed.value = text) }),
    /** Whether the form shows another sum than is due `now`. A typed one stays, and an unknown one changes nothing. */
    isOutdated: (now: string) => typed.value === undefined && !!now && now !== due(),
    /** Forgets what was typed. */
    forget: () => void (typed.value = undefined),
  }
}
