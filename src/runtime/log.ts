import { hearAnswers } from './request'

const SECRET = /token|passw|pwd|vrecode|validatecode|sig$|idcard/i

/** A reply as text without its tokens, passwords, codes, signatures and identity numbers. */
export const masked = (reply: unknown) =>
  JSON.stringify(reply, (name, value: unknown) => (value && SECRET.test(name) ? '***' : value))

/** The debug log: what the services answer. Addresses stay out of it, since they carry what was asked. */
export const logAnswers = () =>
  hearAnswers((answer) => console.log(answer.status, answer.ok ? masked(answer.body) : answer.reason))
