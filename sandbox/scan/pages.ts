import type { Routes } from '../frame/call'
import { escapeHtml, htmlPage } from '../frame/html'

export const routes: Routes = {
  '/': () => htmlPage('墨如先锋', '<p>请使用APP中的“扫一扫”打开此二维码。</p>'),
  // The text comes encoded twice; the query has taken one layer off.
  '/qrcode/deal': (call) =>
    htmlPage('扫码结果', `<p>${escapeHtml(decodeURIComponent(call.text('qrData')))}</p>`),
}
