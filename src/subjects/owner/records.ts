import type { Coded } from '@/core/replies'

export interface FaqItem {
  faqTitle: string
  /** Markup; its pictures are addressed from the service's root. */
  faqContent?: string
}

export interface FaqReply extends Coded {
  DataEntity?: FaqItem[]
}
