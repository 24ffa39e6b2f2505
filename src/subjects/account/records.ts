import type { UserEntity } from '@/core/records'
import type { StateReply } from '@/core/replies'

/** After success the whole reply is stored as the user's record. */
export type SignInReply = StateReply<UserEntity['EntityT']>

/** A visitor's account in the app's own back end. */
export interface VisitorAccount {
  UserId: number
  Guid: string
  UserName: string
  RealName: string
  Mobile: string
  Idcard: string
}
