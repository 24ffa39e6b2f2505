import { ownEvent } from '@/runtime/events'

/** The theme picker answers the plan editor. */
export const getTheme = ownEvent<{ trainingPlanId: number | string }>('getTheme')
