import { computed, reactive } from 'vue'
import { plainText } from '@/core/markup'
import type { FileEntity } from '@/core/uploads'
import { type ActionSteps, type Coded, useAction } from '../action'
import { type AttachmentRules, useFormAttachments } from './attachments'
import { useDraft } from './draft'
import { type PictureRules, useFormPictures } from './pictures'

/** What a form sends besides its own fields. */
export interface Entered {
  /** Markup. */
  content: string
  /** What can be read of it. */
  text: string
  pictures: FileEntity[]
  attachments: FileEntity[]
}

export interface PublishRules<Body> extends Omit<ActionSteps<Body, [Entered]>, 'failed'> {
  /** Where the cache store keeps the text until it is published. */
  draftKey: string
  /** The item to change; unless given, the form makes a new one. */
  item?: { Guid: string } & Partial<Omit<Entered, 'text'>>
  pictures?: PictureRules
  attachments?: AttachmentRules
}

export type PublishForm = ReturnType<typeof usePublishForm>

/**
 * What the publishing forms share: a text with its draft, pictures, attachments, and the send. A form adds its fields,
 * its checks and its request, and is drawn by `PublishForm`. A failure leaves everything as it was entered.
 */
export function usePublishForm<Body extends Coded>(rules: PublishRules<Body>) {
  const { draftKey, item } = rules
  // A changed item has a draft of its own: the text of a new one waits where it is.
  const { draft, forget } = useDraft(draftKey + (item?.Guid ?? ''), item?.content ?? '')
  const pictures = useFormPictures(rules.pictures)
  const attachments = useFormAttachments(rules.attachments)
  pictures.fill(item?.pictures ?? [])
  attachments.list = item?.attachments ?? []

  // Live, since the user may type on between the tap and the checks.
  const entered: Entered = reactive({
    content: draft,
    text: computed(() => plainText(draft.value)),
    pictures: computed(() => pictures.entities),
    attachments: computed(() => attachments.list),
  })
  const { run } = useAction<Body, [Entered]>({
    ...rules,
    done(reply, sent) {
      forget()
      return rules.done(reply, sent)
    },
  })

  return reactive({ content: draft, pictures, attachments, submitData: () => run(entered) })
}
