import { getPartyMemberInfo, getUserEntity } from '@/core/records'
import { freshPhoto } from './freshPhoto'

/** Prefix of the QR code on a member's electronic ID. The identity number, "$@" and the user's GUID follow. */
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

/**
 * The text of the QR code by which another branch's administrator adds the member there.
 * The identity number must not be encrypted.
 */
export const memberIdText = (identityNumber: string, guid: string) =>
  `${LDDY_QRCODE_PR}${identityNumber}$@${guid}`
