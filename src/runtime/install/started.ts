import { phone } from '../phone'
import { versionCode } from './version'

/** Tells the service worker that this version has started well. An installed package is then kept. */
export const reportStart = () =>
  navigator.serviceWorker?.controller?.postMessage({ started: versionCode(phone.appVersion) })
