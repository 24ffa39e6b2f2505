import { ref } from 'vue'
import { addPictures } from '@/components/article/files'
import { isImg } from '@/core/checks'
import { LOADING, failureText } from '@/core/messages'
import { type StateReply, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import type { Address } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import type { BranchNewsItem } from './records'

export interface DetailExtras {
  Guid: string
  /** The column's identifier. */
  NewsType?: string
  /** Where the item is asked for, URL-encoded. */
  ContentUrl: string
}

function detailAddress(ContentUrl: string): Address<StateReply<BranchNewsItem>> {
  try {
    return `${decodeURIComponent(ContentUrl)}?format=json`
  } catch {
    return ''
  }
}

/** An item of the branch's news. `state` stands in its place while it loads, and when it can't be loaded. */
export function useNewsDetail({ Guid, NewsType, ContentUrl }: DetailExtras) {
  const { getWrapped } = useRequests()
  const item = ref<BranchNewsItem>()
  const state = ref(LOADING)

  async function load() {
    const Token = settings().tokens.COMMON_TOKEN
    const answer = await getWrapped(detailAddress(ContentUrl), { Token, Guid, NewsType })
    const found = answer.ok && succeeded(answer.body) ? answer.body.EntityT : undefined
    if (found) item.value = found
    state.value = found ? '' : failureText()
  }

  useWindow().on('refreshData', load)
  void load()
  return { item, state }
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
