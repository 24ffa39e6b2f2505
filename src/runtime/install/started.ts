import { phone } from '../phone'
import { versionCode } from './version'

/** Tells the worker that serves an installed package that it has started well: then it stays. */
export const reportStart = () =>
  navigator.serviceWorker?.controller?.postMessage({ started: versionCode(phone.appVersion) })
