/*
 * Feeds the home page of dues collection with a summary, the unpaid members and a row for each
 * month of the year so far. A month's records are fetched when it is first unfolded and kept until
 * `fold` drops them. Whatever changes the figures, a deletion or a new month, goes through
 * `reload`, which folds everything and asks for all three reports again.
 */
import { computed, ref } from 'vue'
import { useAction } from '@/components/action'
import { itemOf, useDetail } from '@/components/detail'
import { useMonth } from '@/components/month'
import { getDate } from '@/core/dates'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useDuesEndpoints } from '../endpoints'
import type { DuesRegistrationRecord, DuesTotals } from '../records'
import { unknownOf, useReport } from '../statistics'
import { daysIn } from './lists'

/** The month's summary, who hasn't paid, and the months of this year from the present one back. */
export function useCollectionHome() {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { postJson } = useRequests()
  // Serves only the loading of a month's records, which changes nothing; the deletion goes through
  // the plain `postJson`.
  const { postJson: ask } = useRequests({ again: true })
  const api = useDuesEndpoints()
  /** The present month, also once another one has begun. */
  const month = useMonth({ changed: (): unknown => reload() })
  // Both numbers come from the one month value, so year and month can't disagree around New Year.
  const today = computed(() => {
    const [year = 0, present = 0] = month.value.split('-').map(Number)
    return { year, present }
  })

  const summary = useDetail(async () =>
    itemOf(await postJson(api.DUES_COLLOTION_API, { Token, ...daysIn() })),
  )
  const unpaid = useReport(api.NOT_PAYMENT_API, () => ({ PostTime: getDate(Date.now()) }), true)
  const totals = useReport(
    api.PAYMENT_MONTH_STATIST_API,
    () => ({ OrganizCode: '', PostTime: today.value.year }),
    true,
  )

  // Counts back from the present month: in May the rows are 5, 4, 3, 2, 1.
  const months = computed(() =>
    Array.from({ length: today.value.present }, (_, back) => {
      const month = today.value.present - back
      // The totals may leave a month out; it then shows 0 people and 0.00, while dashes stand for
      // totals that aren't known.
      const found = totals.item.value?.find(({ PaymentMonth }) => Number(PaymentMonth) === month)
      if (unknownOf(totals)) return { month, people: '--', amount: '--' }
      return { month, people: found?.PaymentPeopleCount ?? 0, amount: found?.TotalAmount ?? '0.00' }
    }),
  )

  /** The months that are unfolded, and the records of those that ever were since the last load. */
  const unfolded = ref(new Set<number>())
  // The key is the month without its year, so records must not outlive a change of year; `reload`
  // empties them when the month changes.
  const records = ref<Record<number, DuesRegistrationRecord[]>>({})

  const loadMonth = useAction({
    waiting: '',
    readsOnly: true,
    send: (month: number) =>
      ask(api.PAYMENT_ENTITY_API, {
        Token,
        ...daysIn({ year: today.value.year, month }),
        PageIndex: 1,
        PageSize: 1000,
      }),
    // An empty answer is not stored, so the next tap on that month asks again.
    done({ EntityListT }, month) {
      if (!Array.isArray(EntityListT) || !EntityListT.length) return win.toast('暂无数据')
      records.value[month] = EntityListT
      unfolded.value.add(month)
    },
  })

  // `delete` returns false for a month that was folded, which is then unfolded from the records
  // already held, without another request.
  function toggle(month: number) {
    if (!records.value[month]) void loadMonth.run(month)
    else if (!unfolded.value.delete(month)) unfolded.value.add(month)
  }

  // Drops the records along with the folding, otherwise `toggle` would go on showing the old ones.
  function fold() {
    unfolded.value.clear()
    records.value = {}
  }
  win.on('refreshData', fold)

  // Folds before the requests go out, so that old records don't stand under new totals.
  function reload() {
    fold()
    return Promise.all([summary.refresh(), unpaid.refresh(), totals.refresh()])
  }

  const remove = useAction({
    confirm: (row: DuesRegistrationRecord) => [`是否删除${row.PartyMemberName}的登记记录`, '提示', '删除'],
    waiting: '',
    send: (row: DuesRegistrationRecord) => postJson(api.DELETE_FEE_APP, { Token, ID: row.PaymentID }),
    done() {
      // A deleted record can change the summary, the unpaid list and the month's total alike, so
      // all are fetched anew.
      void reload()
      void win.alert('删除成功', '提示')
    },
    failed(text) {
      // The record may be gone: the month shows what is left when it is unfolded again.
      fold()
      void win.alert(text, '提示')
    },
  })

  return {
    amountOf: (name: keyof DuesTotals) =>
      unknownOf(summary) ? '--' : (summary.item.value?.[name] ?? '0.00'),
    unpaid: unpaid.item,
    unpaidCount: computed(() => (unknownOf(unpaid) ? '--' : (unpaid.item.value?.length ?? 0))),
    unpaidState: unpaid.state,
    months,
    unfolded,
    records,
    toggle,
    reload,
    remove,
  }
}
