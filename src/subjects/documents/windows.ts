/*
 * Chooses the page for a document by its flags: sample, public news or the branch's document page.
 */
import { isSet } from '@/core/flags'
import type { PageWindow } from '@/runtime/window'
import { openNewsDetail, openSample } from '@/subjects/branchNews/windows'
import type { PartyDocumentItem } from './records'

export const DOCUMENT_LIST = 'party/gwyd_list_content_read'

export function openDocument(win: PageWindow, item: PartyDocumentItem) {
  const { DocumentGUID, Guid = DocumentGUID, ContentUrl, IsSign, IsExample, IsPublic } = item
  // The sample flag is tested first and wins over the public one. What reaches the last branch is
  // no sample, hence the fixed 0 there.
  if (isSet(IsExample)) openSample(win, { Guid, ContentUrl })
  else if (isSet(IsPublic)) openNewsDetail(win, { Guid, ContentUrl })
  else win.open('party/doc_content', { Guid: DocumentGUID, IsSign, Isexample: 0, ContentUrl })
}
