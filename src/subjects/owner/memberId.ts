import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { freshPhoto } from './freshPhoto'

/** A member's electronic ID as a QR text: this prefix, the identity number, "$@" and the user's GUID. */
export const LDDY_QRCODE_PR = 'LDDYQRCODEPR*&'

const BRANCH_LENGTH = 4
const NAME_LENGTH = 10

export interface MemberId {
  photo?: string
  name: string
  branch: string
  guid: string
  /** Enciphered. */
  identity: string
}

/** What the card shows, from the stored records. */
export function readMemberId(): MemberId {
  const user = getUserEntity()?.EntityT
  const member = getPartyMemberInfo()
  return {
    photo: freshPhoto(user?.HeadPhotoUrl),
    name: (user?.TrueName || user?.LoginName || '').slice(0, NAME_LENGTH),
    branch: (member?.OrganizShortName || member?.OrganizName || '').slice(0, BRANCH_LENGTH),
    guid: user?.Guid ?? '',
    identity: user?.IdCard ?? '',
  }
}

/** What another branch's administrator scans to take the member in. The reader wants the plain identity number. */
export const memberIdText = (identityNumber: string, guid: string) =>
  `${LDDY_QRCODE_PR}${identityNumber}$@${guid}`
