import { ownEvent } from '@/runtime/events'
import type { NoticePushUser } from '@/subjects/notices/push'
import type { ZtdrParticipant, ZtdrPlan } from './records'

// "发布" was tapped in a form's header.
export const postPlan = ownEvent('postPlan')
export const postNotice = ownEvent('postNotice')
export const postSummary = ownEvent('postSummary')

// What the choosers answer a form.
export const planInfo = ownEvent<{ item?: ZtdrPlan }>('planInfo')
export const getThemeUrl = ownEvent<{ src: string }>('getThemeUrl')
export const personInfo = ownEvent<{
  member: ZtdrParticipant[]
  person: string
  pushMember: NoticePushUser[]
}>('personInfo')

// The year of the plans: the header asks its list for the picker, and hears the choice.
export const showYears = ownEvent('showYears')
export const chooseData = ownEvent<{ year: string }>('chooseData')

/** The guide has been read. */
export const tipsBack = ownEvent('tipsBack')
