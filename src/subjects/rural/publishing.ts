import { type FormRules, useForm } from '@/components/form'
import { useUnpublished } from '@/components/unsaved'
import { hasMarkup } from '@/core/checks'
import { LOADING, NO_NETWORK } from '@/core/messages'
import { type Coded, UNKNOWN_CALLER } from '@/core/replies'
import type { Address } from '@/runtime/address'
import { networkConnected } from '@/runtime/phone'
import { useWindow } from '@/runtime/window'
import { ruralToken } from './requests'
import { usePublisherId, useViewer } from './viewer'

interface PublishRules<Fields> extends Pick<FormRules<Fields, Coded>, 'fields' | 'checks' | 'waiting'> {
  /** Texts that must not contain HTML tags, each under the name that the warning uses. */
  plain: (entries: Fields) => Record<string, string>
  /** What the form holds besides its fields. */
  pictures?: () => unknown
  /** Sends the pictures that haven't arrived yet. False when that fails; the user has been told. */
  complete?: () => Promise<boolean>
  question: [text: string, title: string]
  address: Address<Coded>
  /** Sends the token as a form field, and not in the query. */
  tokenInForm?: boolean
  timeout?: number
  record: (entries: Fields, userId: string) => object
  success: string
  failure: string
}

/** `Number` alone would accept "0x10", `parseFloat` alone "3 kg". */
export const isPositive = (text: string) => parseFloat(text) > 0 && Number.isFinite(Number(text))

/** The form of a market: for clerks only, checked field by field, confirmed, and sent as one record. */
export function usePublishing<Fields extends object>(rules: PublishRules<Fields>) {
  const win = useWindow()
  const { mayPublish } = useViewer()
  const publisherId = usePublisherId()
  const { timeout, waiting = LOADING, complete } = rules

  /** While the service platform is down, the rural markets may well work. */
  async function publishesUnknown() {
    win.doneWaiting()
    const text = '暂时无法确认您的发布身份。现在发布的信息，以后在“我的发布”中可能找不到。'
    return (await win.choose(text, '提示', ['以后再发布', '继续发布'])) === 1
  }

  const { entries, busy, submit } = useForm<Fields, Coded>({
    fields: rules.fields,
    checks: rules.checks,
    confirm: [...rules.question, '是', '否'],
    waiting,
    lookIn: '“我的发布”',
    async prepare(sent) {
      const publisher = await publisherId()
      // Whoever has to sign in again is asked to.
      if (!publisher.ok && publisher.status === UNKNOWN_CALLER)
        return async () => ({ ok: true, status: 200, body: { StateCode: UNKNOWN_CALLER } })
      if (!publisher.ok && !networkConnected()) return void win.toast(NO_NETWORK)
      if (!publisher.ok && !(await publishesUnknown())) return undefined
      if (complete && !(await complete())) return undefined
      win.wait(waiting)
      const [token, data] = [ruralToken(), JSON.stringify(rules.record(sent, publisher.userId))]
      const fields = rules.tokenInForm ? { form: { token, data } } : { query: { token }, form: { data } }
      return () => win.request(rules.address, { ...fields, timeout })
    },
    failed: () => win.toast(rules.failure),
    done() {
      win.toast(rules.success)
      win.close()
    },
  })

  useUnpublished(() => rules.pictures?.())

  function publish() {
    if (!mayPublish()) return
    const [tagged] = Object.entries(rules.plain(entries)).find(([, text]) => hasMarkup(text)) ?? []
    return tagged ? win.alert(`${tagged}中请勿输入敏感字符如：<>等`, '提示') : submit()
  }

  return { entries, busy, publish }
}
