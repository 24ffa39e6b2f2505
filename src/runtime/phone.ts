import { isWebAddress } from './address'
import { toHex } from './bytes'
import { leaveApp } from './history'
import { type Outcome, refused } from './outcome'
import { kept } from './stores'

export type Platform = 'Android' | 'iOS'
export type NetworkType = 'unknown' | 'none' | 'ethernet' | 'wifi' | '2g' | '3g' | '4g'
export type PositionAnswer = Outcome<
  { latitude: number; longitude: number },
  'denied' | 'unavailable' | 'timeout'
>

export interface Device {
  /** A random identifier, made once and kept: browsers don't tell the phone's own. */
  id: string
  model: string
  vendor: string
  osName: string
  osVersion: string
  screen: { width: number; height: number; scale: number }
}

const APPLE_PHONE = /iPhone|iPad|iPod/

export const phone = {
  /** The resource version of the app: the start page carries it. */
  appVersion: globalThis.document?.querySelector<HTMLMetaElement>('meta[name=version]')?.content ?? '',

  platform: (): Platform => (APPLE_PHONE.test(navigator.userAgent) ? 'iOS' : 'Android'),

  network(): NetworkType {
    if (!navigator.onLine) return 'none'
    const { connection } = navigator as Navigator & { connection?: { type?: string; effectiveType?: string } }
    switch (connection?.type) {
      case 'none':
      case 'ethernet':
      case 'wifi':
        return connection.type
      case 'cellular':
        return cellular(connection.effectiveType)
      default:
        return 'unknown'
    }
  },

  /** An `exact` position is measured anew, as precisely as the phone can; otherwise one of the last minute will do. */
  position: (timeout = 10_000, exact = false) =>
    new Promise<PositionAnswer>((answer) => {
      if (!navigator.geolocation) return answer(refused('unavailable'))
      // The browser's own time-out doesn't run while it waits for the user's permission.
      const late = setTimeout(() => answer(refused('timeout')), timeout)
      const settle = (result: PositionAnswer) => {
        clearTimeout(late)
        answer(result)
      }
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => settle({ ok: true, latitude: coords.latitude, longitude: coords.longitude }),
        ({ code }) => settle(refused(code === 1 ? 'denied' : code === 3 ? 'timeout' : 'unavailable')),
        { timeout, enableHighAccuracy: exact, maximumAge: exact ? 0 : 60_000 },
      )
    }),

  device(): Device {
    const agent = navigator.userAgent
    const apple = agent.match(APPLE_PHONE)?.[0]
    return {
      id: deviceId(),
      model: apple ?? agent.match(/Android [\d.]+; ([^;)]+?)(?: Build\/[^;)]*)?[;)]/)?.[1] ?? '',
      vendor: apple ? 'Apple' : '',
      osName: phone.platform(),
      osVersion:
        agent
          .match(/Android ([\d.]+)|OS ([\d_]+) like Mac/)
          ?.slice(1)
          .find(Boolean)
          ?.replaceAll('_', '.') ?? '',
      screen: { width: screen.width, height: screen.height, scale: devicePixelRatio },
    }
  },

  /** The colour behind the phone's own status line. */
  paintStatusBar(colour: string) {
    document.querySelector('meta[name=theme-color]')?.setAttribute('content', colour)
  },

  dial(number: string) {
    location.href = `tel:${number.replace(/[^\d+*#,;]/g, '')}`
  },

  writeSms(number: string) {
    location.href = `sms:${number.replace(/[^\d+]/g, '')}`
  },

  vibrate(milliseconds = 200) {
    navigator.vibrate?.(milliseconds)
  },

  /** Opens a web address outside the app; anything but http and https opens nothing. */
  openOutside(address: string) {
    if (!isWebAddress(address)) return false
    window.open(address, '_blank', 'noopener,noreferrer')
    return true
  },

  /** A browser closes only tabs that a script opened; any other goes back to where it was before the app. */
  quit() {
    window.close()
    leaveApp()
  },
}

export const isIOS = () => phone.platform() === 'iOS'

export const networkConnected = () => phone.network() !== 'none'

/** Whether a large download may cost the user money. An unknown network counts as Wi-Fi. */
export const onMobileData = () => ['2g', '3g', '4g'].includes(phone.network())

function cellular(effectiveType = '4g'): NetworkType {
  if (effectiveType === '3g') return '3g'
  return effectiveType === '4g' ? '4g' : '2g'
}

let idHere = ''

function deviceId() {
  // Not randomUUID: that needs https.
  idHere ||= kept.get('device_id') || toHex(crypto.getRandomValues(new Uint8Array(16)))
  kept.set('device_id', idHere)
  return idHere
}
