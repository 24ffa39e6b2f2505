// A debit and its registration are two requests, and the service would take either of them twice. So a payment is
// written down before its debit goes out and struck off when all of it is known; nothing is ever repeated by itself.

import { shallowRef } from 'vue'
import { getPartyMemberInfo } from '@/core/records'
import { inTurn } from '@/runtime/inTurn'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { monthSpan } from './months'
import type { PaymentEntity } from './records'

/** It holds no card or identity number. */
export interface OpenPayment {
  /** Whose dues it pays. Nobody has two open payments. */
  memberId: number
  name: string
  fen: number
  remark: string
  time: number
  /** The months that the money is meant for, as yyyy年MM月. */
  paysFor: string[]
  /** What is to be registered; nothing for a bare debit. */
  months: PaymentEntity[]
  /** Until then nobody knows whether the money has moved. */
  debited: boolean
}

type MadeDebit = Pick<OpenPayment, 'fen' | 'time' | 'paysFor'>

export const spanOf = ({ paysFor }: MadeDebit) => monthSpan(paysFor[0] ?? '', paysFor.at(-1) ?? '')

/** One payer's book. It outlasts a sign-out: the money has moved all the same. */
export function ledgerOf(payer = getPartyMemberInfo()?.PartyMemberGUID) {
  const key = `dues_open_payments_${payer}`
  const all = () => cache.get<OpenPayment[]>(key) ?? []
  const without = ({ memberId }: OpenPayment) => all().filter((one) => one.memberId !== memberId)
  /** False when the phone has no room for it. */
  const write = (payment: OpenPayment) => cache.set(key, [...without(payment), payment])
  const lastKey = (memberId: number) => `dues_last_debit_${payer}_${memberId}`
  return {
    key,
    all,
    find: (memberId: number | undefined) => all().find((one) => one.memberId === memberId),
    write,
    /** The money has moved. That stays known after the payment is struck off: some page may still offer its months. */
    markDebited(payment: OpenPayment) {
      const { fen, time, paysFor } = payment
      write({ ...payment, debited: true })
      cache.set(lastKey(payment.memberId), { fen, time, paysFor })
    },
    lastDebit: (memberId: number) => cache.get<MadeDebit>(lastKey(memberId)),
    /** One tab at a time pays or settles for a member. */
    inTurn: <T>(memberId: number, task: () => Promise<T>) => inTurn(`${key}_${memberId}`, task),
    strike(payment: OpenPayment) {
      const rest = without(payment)
      if (rest.length) cache.set(key, rest)
      else cache.remove(key)
    },
  }
}

/** The member's open payments, read anew whenever they may have changed. */
export function useOpenPayments() {
  const win = useWindow()
  const ledger = ledgerOf()
  const payments = shallowRef(ledger.all())
  const reread = () => (payments.value = ledger.all())
  win.onShown(reread)
  win.whenClosed(cache.onChangeElsewhere((key) => key === ledger.key && reread()))
  return { ledger, payments, reread }
}
