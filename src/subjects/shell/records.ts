/** An app package on offer. */
export interface AppUpdateInfo {
  versionCode: number
  description: string
  downloadUrl: string
}
