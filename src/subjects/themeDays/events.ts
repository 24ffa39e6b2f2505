import { ownEvent } from '@/runtime/events'
import type { NoticePushUser } from '@/subjects/notices/push'
import type { ZtdrParticipant, ZtdrPlan } from './records'

// "发布" was tapped in a form's header.
export const postPlan = ownEvent('postPlan')
export const postNotice = ownEvent('postNotice')
export const postSummary = ownEvent('postSummary')

// Fired by the choosers at a form.
export const planInfo = ownEvent<{ item?: ZtdrPlan }>('planInfo')
export const getThemeUrl = ownEvent<{ src: string }>('getThemeUrl')
export const personInfo = ownEvent<{
  member: ZtdrParticipant[]
  person: string
  pushMember: NoticePushUser[]
}>('personInfo')

// For the year of the plans: the header asks their list to open the picker. Whoever changes the year tells the list,
// and the list its header.
export const showYears = ownEvent('showYears')
export const chooseData = ownEvent<{ year: string }>('chooseData')

/** The guide has been read. */
export const tipsBack = ownEvent('tipsBack')
