/** For display only: a new photo may lie at the former address. */
export const freshPhoto = (address?: string) => address && `${address}?${Date.now()}`
