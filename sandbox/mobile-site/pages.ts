/*
 * Answers three mobile-site paths with one and the same fixed page.
 */
import type { Routes } from '../frame/call'
import { htmlPage } from '../frame/html'

const page = () => htmlPage('墨如先锋移动站', '<p>这里是平台的移动网站。</p>')

export const routes: Routes = { '/': page, '/:page': page, '/party/move_party_member/:page': page }
