import { getPartyMemberInfo } from '@/core/records'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useGates } from '@/subjects/account/gates'
import type { BranchNewsItem } from '@/subjects/branchNews/records'
import { readNewsItem } from '@/subjects/branchNews/windows'

/** Entries of the older homes. Each page checks for itself who may open them: `signedIn() && win.open(…)`. */
export function useOlderEntries() {
  const win = useWindow()
  const { IM_INDEX_URL } = useServices().bases

  const { signedIn, member, online } = useGates()
  const mayChat = () => member() && online()

  function toWebChat() {
    if (!mayChat()) return
    const myurl = `${IM_INDEX_URL}/moru/index.html?userId=${getPartyMemberInfo()?.PartyMemberGUID}`
    const deadText = '抱歉，当前服务繁忙，请稍后再试'
    win.open('public/webview', { mytitle: '支部群', myurl, deadText }, { id: 'moru_im_index_view' })
  }

  /** The cloud chat consists of native screens, which a browser can't open. */
  const toCloudChat = () => mayChat() && win.toast('当前设备暂不支持云端群聊')

  const readNews = (item: BranchNewsItem, NewsType: string) => readNewsItem(win, item, { NewsType })

  return { signedIn, member, toWebChat, toCloudChat, readNews }
}
