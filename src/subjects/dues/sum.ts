import { computed, ref } from 'vue'

/** The sum in a form, in yuan: what is `due` for the member and the months shown there, until somebody types another. */
export function useSum(due: () => string, given?: string) {
  const typed = ref(given)
  return {
    sum: computed({ get: () => typed.value ?? due(), set: (text) => void (typed.value = text) }),
    /** Whether the form shows another sum than is due `now`. A typed one stays; 0 may mean that the service doesn't tell. */
    isOutdated: (now: string) => typed.value === undefined && Number(now) > 0 && now !== due(),
    /** Forgets what was typed. */
    forget: () => void (typed.value = undefined),
  }
}
