/*
 * Escapes text for HTML and strips HTML to text. `htmlPage` escapes the title but inserts `body`
 * as it is, so callers must pass finished markup.
 */
import { Sent } from './call'

export const escapeHtml = (text: unknown) =>
  String(text ?? '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** A page of an outside site. */
export const htmlPage = (title: string, body: string) =>
  new Sent(
    'text/html; charset=utf-8',
    `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${escapeHtml(title)}</title><style>body{font:16px/1.7 system-ui;margin:20px;color:#333}</style><h2>${escapeHtml(title)}</h2>${body}</html>`,
  )

/**
 * Tags vanish without leaving a space, so words parted only by a tag run together.
 */
export const plainText = (html: string) => html.replace(/<[^>]*>|&nbsp;/g, '').trim()
