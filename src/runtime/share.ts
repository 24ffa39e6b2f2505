import { type Outcome, refused } from './outcome'

/** Whether the phone can hand something to other apps. */
export const canShare = () => !!navigator.share

/** Opens the phone's share sheet, which offers the apps itself. */
export async function share(
  data: ShareData,
): Promise<Outcome<object, 'cancelled' | 'denied' | 'unavailable'>> {
  if (!canShare()) return refused('unavailable')
  try {
    await navigator.share(data)
    return { ok: true }
  } catch (error) {
    const { name } = error as DOMException
    return refused(
      name === 'AbortError' ? 'cancelled' : name === 'NotAllowedError' ? 'denied' : 'unavailable',
    )
  }
}
