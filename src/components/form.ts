import type { Coded } from '@/core/replies'
import { cutTo } from '@/core/texts'
import { type ActionSteps, type Checks, prepared, useAction } from './action'
import { type Edited, catchingUp } from './catchUp'
import { useDraft } from './publish/draft'
import { useUnsaved } from './unsaved'

export interface FormRules<Fields, Body, Item = unknown> extends ActionSteps<Body, [NoInfer<Fields>]> {
  /** What the form begins with. */
  fields: Fields
  /** Where the cache store keeps what is entered until it is sent. Without one, Back asks before it drops it. */
  draftKey?: string
  /** For a form that changes an existing item: what others correct in it while the form is open stays. */
  edited?: Edited<Item, Partial<NoInfer<Fields>>>
}

const trimmed = <Fields extends object>(entries: Fields) =>
  Object.fromEntries(
    Object.entries(entries).map(([name, value]) => [name, typeof value === 'string' ? value.trim() : value]),
  ) as Fields

/** Fields, checks and one send. `entries` are for `v-model`; the steps get them without blanks around the texts. */
export function useForm<Fields extends object, Body extends Coded, Item = unknown>(
  rules: FormRules<Fields, Body, Item>,
) {
  const { draft, forget } = useDraft(rules.draftKey, rules.fields)
  // A stored draft lacks the fields that an update has added to the form.
  const entries = Object.assign(draft.value, { ...rules.fields, ...draft.value })
  const follow = () => rules.edited && catchingUp(entries, rules.edited)
  let edited = follow()
  const markSaved = rules.draftKey ? undefined : useUnsaved(() => [entries, edited?.begun])
  const { busy, run } = useAction<Body, [Fields]>({
    ...rules,
    sendsEntries: true,
    async prepare(tapped) {
      await edited?.catchUp()
      return prepared(rules, edited ? Object.assign(tapped, trimmed(entries)) : tapped)
    },
    done(reply, sent) {
      forget()
      markSaved?.()
      return rules.done(reply, sent)
    },
  })
  /** For a form that changes an item: what it begins with, once that is loaded. */
  function begin(loaded: Partial<Fields>) {
    Object.assign(entries, loaded)
    edited = follow()
    markSaved?.()
  }
  return { entries, begin, busy, submit: () => run(trimmed(entries)) }
}

/** If all other checks pass, cuts the first text that is too long and stops the send: the user sees what is left. */
export function withCuts<Name extends string>(
  entries: Record<NoInfer<Name>, string>,
  checks: Checks,
  cuts: [field: Name, limit: number, text: string][],
): Checks {
  const cut = cuts.find(([field, limit]) => entries[field].trim().length > limit)
  if (!cut || checks.some(([stops]) => stops)) return checks
  const [field, limit, text] = cut
  entries[field] = cutTo(entries[field].trim(), limit)
  return [[true, text]]
}
