import { useWindow } from '@/runtime/window'

export const SCANNER = 'public/scan_scan'

/** Answers with the function that opens the scanner. It tells nobody what came of a scan, so the page looks `afterwards`. */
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
