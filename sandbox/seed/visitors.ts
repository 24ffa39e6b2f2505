/*
 * Seeds one visitor who isn't in the list of members; the account name equals the mobile number,
 * and the password is the one the seeded people share.
 */
import { seed } from '../frame/world'
import { guid, identityNumber } from './identifiers'
import { PASSWORD } from './people'

/** A visitor's account, which the app's own back end keeps. */
export interface Visitor {
  UserId: number
  Guid: string
  UserName: string
  RealName: string
  Mobile: string
  identityNumber: string
  password: string
}

export const useVisitors = seed((): Visitor[] => [
  {
    UserId: 9001,
    Guid: guid('visitor 9001'),
    UserName: '13900000001',
    RealName: '江晚舟',
    Mobile: '13900000001',
    identityNumber: identityNumber('1999-05-20', 901),
    password: PASSWORD,
  },
])
