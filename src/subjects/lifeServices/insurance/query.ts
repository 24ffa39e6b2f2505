/*
 * Runs one query form for whichever kind of insurance it is given. The kind names the two inputs
 * and the request's fields; the typed values and the region are put together from these. A
 * successful reply fills `account`, and everything else ends in a message.
 */
import { reactive, shallowRef } from 'vue'
import { useAction } from '@/components/action'
import { REFUSED, SYSTEM_ERROR } from '@/core/messages'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { withoutBlanks } from '@/core/texts'
import { at } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import type { InsuranceKind } from './kinds'

export type Account = Record<string, unknown>

/**
 * Null and arrays are ruled out by hand, as `typeof` reports "object" for both.
 */
const isAccount = (value: unknown): value is Account =>
  !!value && typeof value === 'object' && !Array.isArray(value)

/** A query at the social-insurance service. Neither the entries nor the answer are stored. */
export function useInsuranceQuery({ type, inputs, fields, whenEmpty }: InsuranceKind) {
  const win = useWindow()
  const { getWrapped } = useRequests({ again: true })
  const { outside, lifeServices } = settings()
  // The first region is preselected. If the settings list none, it is undefined and so is the
  // `regionid` sent.
  const region = shallowRef(lifeServices.insuranceRegions[0])
  const typed = reactive<[string, string]>(['', ''])
  const account = shallowRef<Account>()

  // Shows the reason if it is a non-empty text, otherwise the general refusal.
  const refused = (why: unknown) => win.toast((typeof why === 'string' && why) || REFUSED)

  const query = useAction({
    // An entry made up of blanks counts as missing, because the same stripping is applied before
    // sending.
    checks: () => [[!typed.every(withoutBlanks), whenEmpty]],
    waiting: '正在查询中,请稍等...',
    readsOnly: true,
    send() {
      const values = {
        [inputs[0].name]: withoutBlanks(typed[0]),
        [inputs[1].name]: withoutBlanks(typed[1]),
        regionid: region.value?.code,
      } as Record<string, string | undefined>
      // `fields` sets the order and also the choice: employee pension sends `usercard`, `usernum`,
      // `regionid`, while unemployment doesn't name `regionid`, so the region is dropped.
      const ordered = Object.fromEntries(fields.map((name) => [name, values[name]]))
      return getWrapped(at<StateReply>(outside.insuranceURL, ''), { type, ...ordered })
    },
    successInfo: '成功',
    // A reply can succeed without a usable record. The account shown before then stays, and an
    // error message appears.
    done({ EntityT }) {
      if (isAccount(EntityT)) account.value = EntityT
      else win.toast(SYSTEM_ERROR)
    },
    failed: refused,
  })

  return { regions: lifeServices.insuranceRegions, region, typed, account, query }
}
