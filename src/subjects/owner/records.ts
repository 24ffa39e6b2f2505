import type { Coded } from '@/core/replies'

export interface FaqItem {
  faqTitle: string
  /** HTML. Its pictures have addresses relative to the service. */
  faqContent?: string
}

export interface FaqReply extends Coded {
  DataEntity?: FaqItem[]
}
