/*
 * Maps a tapped item of the party home to the page that shows it. Public affairs, documents and
 * votes test the example flag first and send samples to a shared opener. Meetings open their
 * detail page directly, and activities are left to their own opener. The handlers keep no state
 * and share just the window.
 */
import { isSet } from '@/core/flags'
import { useWindow } from '@/runtime/window'
import type { Activity } from '@/subjects/activities/records'
import { openActivity } from '@/subjects/activities/windows'
import { _IDENTIFER_DWGK, _IDENTIFER_SHYK } from '@/subjects/branchNews/constants'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { openNewsDetail, openSample } from '@/subjects/branchNews/windows'
import type { PartyDocumentItem } from '@/subjects/documents/records'
import type { ShykMeeting } from '@/subjects/meetings/records'
import type { Vote } from '@/subjects/votes/records'

/** What a tap on an item of the party home opens. Samples of most features have a page of their own. */
export function useItems() {
  const win = useWindow()

  const shykToDetail = ({ Guid }: ShykMeeting) => win.open('kivo/party/shyk/shyk_detail', { guid: Guid })

  function dwgkToDetail({ Guid, ContentUrl, IsExample }: BranchNewsItem) {
    if (isSet(IsExample)) openSample(win, { Guid, NewsType: _IDENTIFER_SHYK, ContentUrl })
    else openNewsDetail(win, { Guid, NewsType: _IDENTIFER_DWGK, ContentUrl })
  }

  // The order of the tests matters: a document that is both an example and public opens as a
  // sample. Its identifier is stored as DocumentGUID and renamed here, because the openers expect
  // Guid.
  function wjxxToDetail({ DocumentGUID: Guid, ContentUrl, IsExample, IsPublic }: PartyDocumentItem) {
    if (isSet(IsExample)) openSample(win, { Guid, ContentUrl })
    else if (isSet(IsPublic)) openNewsDetail(win, { Guid, ContentUrl })
    else win.open('party/doc_content', { Guid, ContentUrl })
  }

  function wstpxToDetail({ Guid, ContentUrl, IsExample }: Vote) {
    // The sample opener takes Guid, but the vote's detail page takes the same value as guid.
    if (isSet(IsExample)) openSample(win, { Guid, NewsType: '', ContentUrl })
    else win.open('party/party_v2/online_vote/online_vote_detail', { guid: Guid })
  }

  const zzhdToDetail = (activity: Activity) => openActivity(win, activity)

  return { shykToDetail, dwgkToDetail, wjxxToDetail, wstpxToDetail, zzhdToDetail }
}
