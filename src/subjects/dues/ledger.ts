// A debit and its registration are two requests, and the service would take either of them twice. So a payment is
// written down before its debit goes out, and struck off once it is refused or registered. What stays was debited, or
// may have been, and isn't known to be registered. Nothing is ever repeated by itself.

import { shallowRef } from 'vue'
import { getPartyMemberInfo } from '@/core/records'
import { openStore, within } from '@/runtime/database'
import { unlessTaken } from '@/runtime/inTurn'
import { cache } from '@/runtime/stores'
import { type PageWindow, useWindow } from '@/runtime/window'
import { monthSpan } from './months'
import type { PaymentEntity } from './records'

/** A payment as the phone stores it, without card or identity numbers: only the last digits of the card. */
export interface Payment {
  /** Whose dues it pays. */
  memberId: number
  name: string
  fen: number
  remark: string
  time: number
  /** The last four digits of the card that paid, where the service tells them. */
  card?: string
  /** The months that the money is meant for, as yyyy年MM月. */
  paysFor: string[]
  /** What is to be registered; nothing when that is left to the collector. */
  months: PaymentEntity[]
  /** False while nobody knows whether the money has moved. */
  debited: boolean
}

export const spanOf = ({ paysFor }: Pick<Payment, 'paysFor'>) =>
  monthSpan(paysFor[0] ?? '', paysFor.at(-1) ?? '')

/** Each payer has a list of payments in the cache store. It outlasts a sign-out, because the money has moved anyway. */
const BOOK = 'dues_open_payments_'

const paymentsIn = (book: string) => cache.get<Payment[]>(book) ?? []

/** A payment as it also lies in a database: the cache store reaches the disk seconds later, too late for a crash. */
interface Copy {
  book: string
  payment: Payment
}

const inCopies = openStore('dues', 'payments')

/** Where the database fails or is silent, the cache store must do. */
const patiently = (work: Promise<unknown>) => within(5000, work).catch(() => {})

const change = (ask: (copies: IDBObjectStore) => IDBRequest) =>
  patiently(inCopies('readwrite', ask, { durability: 'strict' }))

/** Payments that a crash has taken from the cache store are back. Looked up once: later they may have been struck off. */
const restored = inCopies<Copy[]>('readonly', (copies) => copies.getAll())
  .then((copies) => {
    for (const { book, payment } of copies)
      if (!paymentsIn(book).some(({ time }) => time === payment.time))
        cache.set(book, [...paymentsIn(book), payment])
  })
  .catch(() => {})

/** The last debit, sure or possible, that this phone has sent for one of these months, whoever paid. */
export const earlierDebit = (memberId: number, months: string[]) =>
  cache
    .keys(BOOK)
    .flatMap(paymentsIn)
    .findLast((one) => one.memberId === memberId && one.paysFor.some((month) => months.includes(month)))

/** The payments of the member who is signed in. */
export function useLedger() {
  const book = BOOK + getPartyMemberInfo()?.PartyMemberGUID
  const without = ({ time }: Payment) => paymentsIn(book).filter((one) => one.time !== time)
  /** Payments that the payer has still to settle: one for each member at most. */
  const open = () => paymentsIn(book).filter(({ debited, months }) => !debited || months.length)
  return {
    book,
    open,
    openFor: (memberId: number) => open().find((one) => one.memberId === memberId),
    /** Resolves once the payment will outlast a crash; to false when the phone has no room for it. */
    async write(payment: Payment) {
      if (!cache.set(book, [...without(payment), payment])) return false
      const copy: Copy = { book, payment }
      await change((copies) => copies.put(copy, [book, payment.time]))
      return true
    },
    strike(payment: Payment) {
      cache.set(book, without(payment))
      void change((copies) => copies.delete([book, payment.time]))
    },
  }
}

/** Lets one tab at a time pay or settle for a member. A closed window loses its turn: its task may never end. */
export const inMemberTurn = <T>(win: PageWindow, memberId: number, task: () => Promise<T>) =>
  unlessTaken(
    `dues_${memberId}`,
    () => Promise.race([patiently(restored).then(task), new Promise<void>((end) => win.whenClosed(end))]),
    () => void win.alert('另一个页面正在处理这位党员的缴费，请先在那里完成。'),
  )

/** The open payments, read anew whenever they may have changed. */
export function useOpenPayments() {
  const win = useWindow()
  const ledger = useLedger()
  const payments = shallowRef(ledger.open())
  const reread = () => (payments.value = ledger.open())
  void restored.then(reread)
  win.onShown(reread)
  win.whenClosed(cache.onChangeElsewhere((key) => key === ledger.book && reread()))
  return { ledger, payments, reread }
}
