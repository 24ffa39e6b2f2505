/*
 * Shows a placeholder page for any outside site; the first path segment picks its title, and an
 * unlisted one gets the general title.
 */
import type { Routes } from '../frame/call'
import { htmlPage } from '../frame/html'

const SITES: Record<string, string> = {
  government: '政务服务网',
  weather: '天气预报',
  law: '公共法律服务网',
  insurer: '保险商城',
  party_life: '行业党委组织生活',
  carrier: '网上营业厅',
}

export const routes: Routes = {
  '/:site/:page': ({ params }) =>
    htmlPage(
      SITES[params.site ?? ''] ?? '外部网站',
      '<p>这里是外部网站的示例页面。正式环境中将打开对方的网站。</p>',
    ),
}
