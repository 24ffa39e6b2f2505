/*
 * Serves a newspaper cover drawn as SVG text. The path ends in .jpg, so the type given to Sent is
 * what names the real format.
 */
import { type Routes, Sent } from '../frame/call'

const COVER = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 160 120" text-anchor="middle" font-family="sans-serif">
<path d="M0 0h160v120H0z" fill="#d33d3c"/><path d="M0 104q50-22 100-6t60-8v30H0z" fill="#b92f2e"/>
<text x="80" y="52" font-size="30" font-weight="700" fill="#ffe2a6">先锋</text>
<text x="80" y="84" font-size="24" fill="#fff">手机报</text></svg>`

export const routes: Routes = {
  '/Uploads/Advertise/0/mobile-news-face.jpg': () => new Sent('image/svg+xml', COVER),
}
