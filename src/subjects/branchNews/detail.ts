import { addPictures } from '@/components/article/files'
import { requiredItemOf, useDetail } from '@/components/detail'
import { isImg } from '@/core/checks'
import { contentAddress } from '@/core/ownServices'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import type { BranchNewsItem } from './records'

export interface DetailExtras {
  Guid: string
  /** The column's identifier. */
  NewsType?: string
  /** The URL-encoded address that the item is loaded from. */
  ContentUrl: string
}

export function useNewsDetail({ Guid, NewsType, ContentUrl }: DetailExtras) {
  const { getWrapped } = useRequests()
  return useDetail(async () => {
    const Token = settings().tokens.COMMON_TOKEN
    const answer = await getWrapped(contentAddress<StateReply<BranchNewsItem>>(ContentUrl), {
      Token,
      Guid,
      NewsType,
    })
    return requiredItemOf(answer)
  })
}

/** A sample shows its pictures, fetched anew each time; its text only when it has none. */
export function sampleBody({ NewsContent, FileEntityList }: BranchNewsItem) {
  if (!FileEntityList?.length) return NewsContent
  const pictures = FileEntityList.filter(({ FileUrl }) => isImg(FileUrl))
  return addPictures(
    '',
    pictures.map((file) => ({ ...file, FileUrl: `${file.FileUrl}?${Date.now()}` })),
  )
}
