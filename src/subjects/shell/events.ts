declare module '@/runtime/events' {
  interface Events {
    /** A browser window that the scanner opened has been left: the scanner closes too. */
    onScanBack: void
  }
}

export const SCANNER = 'public/scan_scan'
