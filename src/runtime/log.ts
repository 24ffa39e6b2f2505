import { hearAnswers } from './request'

const SECRET = /token|passw|pwd|vrecode|validatecode|sig$|idcard|(?:card|account)(?:no|number)?$/i
/** Card, account and identity numbers in fields of any other name, or inside a text. */
const LONG_NUMBER = /\d(?: ?\d){14,}X?/gi

/** A reply as text without its tokens, passwords, codes, signatures, and identity, card and account numbers. */
export const masked = (reply: unknown) =>
  JSON.stringify(reply, (name, value: unknown) => {
    if (value && SECRET.test(name)) return '***'
    return typeof value === 'string' ? value.replace(LONG_NUMBER, '***') : value
  })

/** Writes the services' answers to the console. Their addresses are left out: they hold tokens and what was entered. */
export const logAnswers = () =>
  hearAnswers((answer) => console.log(answer.status, answer.ok ? masked(answer.body) : answer.reason))
