import { plainText } from '@/core/texts'
import type { PublicItem } from '@/subjects/branchNews/records'
import type { PartyDocumentItem } from './records'

/** A public document of the province: its row may have the names of a news item. It opens as a news page. */
export const asDocument = (item: PublicItem): PartyDocumentItem => ({
  ...item,
  DocumentGUID: item.DocumentGUID || item.Guid,
  DocumentTitle: item.DocumentTitle || item.NewsTitle,
  DocumentIntor: item.DocumentIntor || plainText(item.NewsIntro),
  IsPublic: 1,
})
