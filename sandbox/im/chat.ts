/*
 * Stands in for the chat service with fixed replies and two small pages. No teams or sign-ins are
 * stored.
 */
import { Refusal, type Routes } from '../frame/call'
import { escapeHtml, htmlPage } from '../frame/html'
import { allow } from '../frame/rights'
import { digest } from '../seed/identifiers'

export const routes: Routes = {
  '/createTeams': (call) => {
    allow(call, 'COMMON_TOKEN')
    // The list is only checked for being empty; its teams aren't kept.
    if (!call.list('teamEntityList').length) throw new Refusal('群组不能为空')
    return { code: 200, info: 'ok' }
  },
  '/login': (call) => {
    allow(call, 'COMMON_TOKEN')
    const [uuid, name] = [call.text('uuid'), call.text('name')]
    // The token is derived from the uuid alone, not from the name.
    return { code: 200, info: 'ok', token: digest(`im ${uuid}`), name, uuid }
  },
  '/im/partychat': (call) => htmlPage('支部群', `<p>用户：${escapeHtml(call.text('uid'))}</p>`),
  '/moru/index.html': (call) => htmlPage('交流通讯', `<p>用户：${escapeHtml(call.text('userId'))}</p>`),
}
