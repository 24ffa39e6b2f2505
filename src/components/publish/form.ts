import { computed, reactive, toRef } from 'vue'
import { markupToText, plainText } from '@/core/texts'
import type { Coded } from '@/core/replies'
import { type FileEntity, imgEntity } from '@/core/uploads'
import { type ActionSteps, useAction } from '../action'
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

export interface PublishRules<Body> extends ActionSteps<Body, [Entered]> {
  /** Where the cache store keeps the text of a new item until it is published. */
  draftKey?: string
  /** The form's own fields. Back asks before it drops them and all that isn't kept as a draft. */
  fields: () => unknown
  /** The text has no formatting, and may have a limit. */
  plain?: { limit?: number }
  /** The item to change; unless given, the form makes a new one. */
  item?: Partial<Pick<Entered, 'content' | 'pictures' | 'attachments'>>
  pictures?: PictureRules
  attachments?: AttachmentRules
}

export type PublishForm = ReturnType<typeof usePublishForm>

/** What publishing forms share, drawn by `PublishForm`. All entries are still there after a failure. */
export function usePublishForm<Body extends Coded>(rules: PublishRules<Body>) {
  const { plain, item } = rules
  // An existing item is never edited from a draft: that could undo what others have corrected since.
  const draftKey = item ? undefined : rules.draftKey
  const begun = (plain ? markupToText : String)(item?.content ?? '')
  const { draft, forget } = useDraft(draftKey, begun)
  const pictures = useFormPictures(rules.pictures)
  const attachments = useFormAttachments(rules.attachments)
  // A service may return more of a picture than posts carry.
  pictures.list = (item?.pictures ?? []).map(imgEntity)
  attachments.list = item?.attachments ?? []

  const entered: Entered = reactive({
    content: draft,
    text: computed(() => (plain ? draft.value.trim() : plainText(draft.value))),
    untouched: computed(() => (draft.value === begun ? item?.content : undefined)),
    pictures: toRef(pictures, 'list'),
    attachments: toRef(attachments, 'list'),
  })
  const markSaved = useUnsaved(() => [
    rules.fields(),
    entered.pictures,
    entered.attachments,
    !draftKey && entered.content,
  ])
  const { run } = useAction<Body, [Entered]>({
    lookIn: '列表',
    ...rules,
    done(reply, sent) {
      forget()
      markSaved()
      return rules.done(reply, sent)
    },
  })

  return reactive({ content: draft, plain, pictures, attachments, submitData: () => run(entered) })
}
