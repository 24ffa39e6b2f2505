import { useWindow } from '@/runtime/window'

export const SCANNER = 'public/scan_scan'

/**
 * Returns the function that opens the scanner. The scanner reports no result, so `afterwards` is called when the
 * user is back.
 */
export function useScanning(afterwards: () => void) {
  const win = useWindow()
  let scanned = false
  win.onShown(() => {
    if (scanned) afterwards()
    scanned = false
  })

  return () => {
    scanned = true
    win.open(SCANNER)
  }
}
