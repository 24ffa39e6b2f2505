/*
 * Builds a status page as one HTML string from the state of the world at the time of the call.
 * Values from the world pass through `escapeHtml`, by way of `table` or directly, before they
 * enter the markup.
 */
import { usePeople, roles } from '../seed/people'
import { escapeHtml } from './html'
import { addresses } from './routes'
import type { World } from './world'

/**
 * Heads go in unescaped, so they must be fixed texts. Cells may be numbers or undefined.
 */
const table = (
  heads: string[],
  rows: unknown[][],
) => `<table><tr>${heads.map((head) => `<th>${head}</th>`).join('')}</tr>
${rows.map((row) => `<tr>${row.map((cell) => `<td>${escapeHtml(cell)}</td>`).join('')}</tr>`).join('\n')}</table>`

/** For people: who can sign in, which codes were sent, what is set to fail. */
export function homePage(world: World) {
  // Somebody without a membership has no branch or post, and those cells come out empty.
  const people = usePeople(world).map((person) => [
    person.name,
    person.mobile,
    person.password || '（验证码登录）',
    roles(person),
    person.member?.branch.OrganizShortName,
    person.member?.post,
  ])
  // `slice` copies, so `reverse` leaves the world's messages in order. Of 12 messages, the 12th
  // down to the 3rd are shown.
  const messages = world.messages.slice(-10).reverse()
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Sandbox</title>
<style>body{font:14px/1.5 system-ui;margin:24px;max-width:1000px}table{border-collapse:collapse}td,th{padding:3px 12px 3px 0;text-align:left;border-bottom:1px solid #ddd}</style>
<h1>Sandbox</h1><p>World time: ${new Date(world.now()).toLocaleString('zh-CN')}</p>
<h2>SMS codes</h2>${table(
    ['Phone', 'Code', 'For'],
    messages.map(({ phone, code, operation }) => [phone, code, operation]),
  )}
<h2>Faults</h2><pre>${escapeHtml(world.faults.map((fault) => JSON.stringify(fault)).join('\n') || 'none')}</pre>
<h2>People</h2>${table(['Name', 'Phone', 'Password', 'Roles', 'Branch', 'Post'], people)}
<h2>Addresses</h2><pre>${addresses().join('\n')}</pre></html>`
}
