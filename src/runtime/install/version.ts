/** A dotted version as the one number that versions are compared by: 1.2.15 is 1002015. */
export const versionCode = (version: string) =>
  version.split('.').reduce((code, part) => code * 1000 + Number(part), 0)
