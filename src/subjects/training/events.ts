import { ownEvent } from '@/runtime/events'

/** The theme picker answers the plan editor. */
export const getTheme = ownEvent<{ trainingPlanId: number | string }>('getTheme')

/** The list of those who have signed in tells its tabs both counts. */
export const changeTitle = ownEvent<{ signs?: number; unsigns?: number }>('changeTitle')
