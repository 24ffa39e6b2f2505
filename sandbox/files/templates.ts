import { Sent, type Call, type Routes } from '../frame/call'
import { pictureUrl } from '../frame/uploads'

const MEETINGS = ['党课', '党小组会', '支部党员大会', '支部委员会']
const OTHERS: Record<string, string> = { 'vote_theme_pic.png': '网上投票', 'credential.png': '党代表证' }
const MOTTOES = ['不忘初心 牢记使命', '学思践悟 知行合一', '凝心聚力 实干担当', '为民服务 走在前列']

/** The address of a poster, whose path a form has sent. A plain name is one of the sandbox's own pictures. */
export const posterUrl = (call: Call, path: string) =>
  path.includes('/uploads/')
    ? `${call.base}/files${path.slice(path.indexOf('/uploads/'))}`
    : pictureUrl(call, path)

/** The ready-made posters, drawn on request: "shyk-mb1" to 8, two for each kind of meeting, and "ztdr_mb1" to 14. */
export const routes: Routes = {
  '/uploads/template/:name': ({ params: { name = '' } }) => {
    const order = Number(/\d+/.exec(name)?.[0] ?? 1) - 1
    const title = name.startsWith('shyk') ? MEETINGS[order >> 1] : (OTHERS[name] ?? '主题党日')
    const hue = 350 + ((order * 5) % 16)
    const [sun, hill] = [order % 2 ? 660 : 590, 300 + (order % 3) * 20]
    return new Sent(
      'image/svg+xml',
      `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="400" viewBox="0 0 750 400" font-family="sans-serif">
        <linearGradient id="sky"><stop stop-color="hsl(${hue} 72% ${order % 2 ? 30 : 42}%)"/><stop offset="1" stop-color="hsl(${hue + 24} 85% 56%)"/></linearGradient>
        <rect width="750" height="400" fill="url(#sky)"/>
        <g fill="#ffe2a0" opacity=".2">${[50, 100, 170].map((r) => `<circle cx="${sun}" cy="${order % 2 ? 280 : 130}" r="${r}"/>`).join('')}</g>
        <path d="M0 ${hill}q190-70 375 0t375-20V400H0z" fill="hsl(${hue} 70% 28%)" opacity=".7"/>
        <path d="M0 370q230-60 420-10t330-30V400H0z" fill="#e8933a" opacity=".85"/>
        <text x="56" y="180" font-size="72" font-weight="700" fill="${order % 2 ? '#ffe2a0' : '#fff'}">${title ?? ''}</text>
        <text x="58" y="232" font-size="28" fill="#fff">${MOTTOES[order % MOTTOES.length] ?? ''}</text>
      </svg>`,
    )
  },
}
