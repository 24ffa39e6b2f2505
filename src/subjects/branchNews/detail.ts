import { addPictures } from '@/components/article/files'
import { requiredItemOf, useDetail } from '@/components/detail'
import { isImg } from '@/core/checks'
import { contentAddress } from '@/core/ownServices'
import { type StateReply, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { settings } from '@/core/settings'
import { liesUnder, parseAddress } from '@/runtime/address'
import type { BranchNewsItem } from './records'

export interface DetailExtras {
  Guid: string
  /** The column's identifier. */
  NewsType?: string
  /** The URL-encoded address that the item is loaded from. */
  ContentUrl: string
}

/** Asks for an item as it is now. */
export function useNewsLookUp({ Guid, NewsType, ContentUrl }: DetailExtras) {
  const { getWrapped } = useRequests()
  return async () => {
    const Token = settings().tokens.COMMON_TOKEN
    const address = contentAddress<StateReply<BranchNewsItem>>(ContentUrl)
    return requiredItemOf(await getWrapped(address, { Token, Guid, NewsType }))
  }
}

export const useNewsDetail = (extras: DetailExtras) => useDetail(useNewsLookUp(extras))

/** Some posts name their pictures by path only: these lie on the service that the post is loaded from. */
const PICTURE_BY_PATH = /(<img(?:\s[^>]*?)?\ssrc=["']?)(?=\/(?!\/))/gi

const withHost = (markup: string, ContentUrl: string) =>
  markup.replace(PICTURE_BY_PATH, `$1${parseAddress(contentAddress(ContentUrl))?.origin ?? ''}`)

/** The text with its pictures behind it. */
export const bodyOf = ({ NewsContent, FileEntityList }: BranchNewsItem, ContentUrl: string) =>
  withHost(addPictures(NewsContent, FileEntityList), ContentUrl)

/** A sample shows its pictures, fetched anew each time; its text only when it has none. */
export function sampleBody(item: BranchNewsItem, ContentUrl: string) {
  const pictures = listed(item.FileEntityList)
  if (!pictures.length) return bodyOf(item, ContentUrl)
  const FileEntityList = pictures
    .filter(({ FileUrl }) => isImg(FileUrl))
    .map((file) => ({ ...file, FileUrl: `${file.FileUrl}?${Date.now()}` }))
  return bodyOf({ ...item, NewsContent: '', FileEntityList }, ContentUrl)
}

/** Whether the item is one of the whole province's, which no branch can change. */
export function isOfProvince(ContentUrl: string) {
  const { RUTZ_API_URL, GUDO_API_URL } = useServices().bases
  const liesIn = (base: string) => liesUnder(contentAddress(ContentUrl), base)
  return liesIn(RUTZ_API_URL) && !liesIn(GUDO_API_URL)
}
