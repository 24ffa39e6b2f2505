/** A new photo may have the same address as the former one, so the time is added. For display only. */
export const freshPhoto = (address?: string) => address && `${address}?${Date.now()}`
