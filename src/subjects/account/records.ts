import type { UserEntity } from '@/core/records'
import type { StateReply } from '@/core/replies'

/** Stored whole as the user's record when it succeeds. */
export type SignInReply = StateReply<UserEntity['EntityT']>

/** A visitor as the app's own back end keeps it. */
export interface VisitorAccount {
  UserId: number
  Guid: string
  UserName: string
  RealName: string
  Mobile: string
  Idcard: string
}
