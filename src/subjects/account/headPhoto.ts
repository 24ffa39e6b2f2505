import { phone } from '@/runtime/phone'

/** For display only: a new photo may lie at the former address. */
export const freshPhoto = (address?: string) => address && `${address}?${phone.now()}`
