import { computed, reactive, ref, toRef, toRefs } from 'vue'
import { markupToText, plainText } from '@/core/texts'
import { type Coded, listed } from '@/core/replies'
import { type FileEntity, imgEntity } from '@/core/uploads'
import { type ActionSteps, prepared, useAction } from '../action'
import { type Edited, catchingUp } from '../catchUp'
import { useRestored } from '../restored'
import { type AttachmentRules, useFormAttachments } from './attachments'
import { useUnsaved } from '../unsaved'
import { useDraft } from './draft'
import { type PictureRules, useFormPictures } from './pictures'

/** What a form sends besides its own fields. */
export interface Entered {
  /** Markup, unless the text is plain. */
  content: string
  /** What can be read of it, without blanks around it. */
  text: string
  /** The item's text as it came, until the user changes it: a plain form doesn't show its formatting. */
  untouched?: string
  pictures: FileEntity[]
  attachments: FileEntity[]
}

/** What a form begins with besides its own fields. */
type Begun = Partial<Pick<Entered, 'content' | 'pictures' | 'attachments'>>

export interface PublishRules<Body, Item> extends ActionSteps<Body, [Entered]> {
  /** Where the cache store keeps the text of a new item until it is published. */
  draftKey?: string
  /** For a form without a draft: under which key `useRestored` keeps what a new item is made of. */
  restoredAs?: string
  /** The form's own fields, as a reactive object. Back asks before it drops them and all that isn't kept as a draft. */
  fields?: object
  /** The text has no formatting, and may have a limit. */
  plain?: { limit?: number }
  /** What the form begins with, if it isn't a draft. */
  item?: Begun
  /**
   * The item to change; unless given, the form makes a new one. What others correct in it while the form is open stays.
   */
  edited?: Edited<Item, Begun & { fields?: object }> & { item: Item }
  pictures?: PictureRules
  attachments?: AttachmentRules
}

export type PublishForm = ReturnType<typeof usePublishForm>

/** What publishing forms share, drawn by `PublishForm`. All entries are still there after a failure. */
export function usePublishForm<Body extends Coded, Item>(rules: PublishRules<Body, Item>) {
  const { plain, edited } = rules
  const item = edited ? edited.taken(edited.item) : rules.item
  // An existing item is never edited from a draft: that could undo what others have corrected since.
  const draftKey = item ? undefined : rules.draftKey
  const shown = (content?: string) => (plain ? markupToText : String)(content ?? '')
  const source = ref(item?.content)
  const begun = computed(() => shown(source.value))
  const { draft, forget } = useDraft(draftKey, begun.value)
  const pictures = useFormPictures(rules.pictures)
  const attachments = useFormAttachments(rules.attachments)
  const filesOf = (item?: Begun) => ({
    // A service may return more of a picture than posts carry.
    pictures: listed(item?.pictures).map(imgEntity),
    attachments: listed(item?.attachments),
  })

  const entered: Entered = reactive({
    content: draft,
    text: computed(() => (plain ? draft.value.trim() : plainText(draft.value))),
    untouched: computed(() => (draft.value === begun.value ? source.value : undefined)),
    pictures: toRef(pictures, 'list'),
    attachments: toRef(attachments, 'list'),
  })
  Object.assign(entered, filesOf(item))
  const fields = toRefs(rules.fields ?? reactive({}))
  const { content, pictures: photos, attachments: files } = toRefs(entered)
  const unpublished = reactive({ ...fields, photos, files, ...(!draftKey && { content }) })
  const markSaved = useUnsaved(() => unpublished)
  useRestored(edited ? undefined : (draftKey ?? rules.restoredAs), unpublished, draftKey ? draft : undefined)
  const following =
    edited &&
    catchingUp(reactive({ ...fields, ...toRefs(entered), source }), {
      ...edited,
      taken(now: Item) {
        const { fields, ...parts } = edited.taken(now)
        return { ...fields, source: parts.content, content: shown(parts.content), ...filesOf(parts) }
      },
    })
  const { run } = useAction<Body, [Entered]>({
    lookIn: '列表',
    ...rules,
    sendsEntries: true,
    async prepare(entered) {
      await following?.catchUp()
      return prepared(rules, entered)
    },
    done(reply, sent) {
      forget()
      markSaved()
      return rules.done(reply, sent)
    },
  })

  return reactive({ content: draft, plain, pictures, attachments, submitData: () => run(entered) })
}
