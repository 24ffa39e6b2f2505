import { computed } from 'vue'
import { useAttachments } from '@/components/article/attachments'
import { sortFiles } from '@/components/article/files'
import { useReading } from '@/components/article/reading'
import { useDetail } from '@/components/detail'
import { isSet } from '@/core/flags'
import { contentAddress, mayHaveToken } from '@/core/ownServices'
import { getPartyMemberInfo } from '@/core/records'
import { type StateReply, entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import type { PartyDocumentItem } from './records'
import { useDocumentRemoval } from './removal'
import { DOCUMENT_LIST } from './windows'

export interface DocumentExtras {
  Guid: string
  ContentUrl: string
  IsSign?: number | string
  /** Only with 0 can an administrator delete the document. */
  Isexample?: number | string
}

/** Where documents are read. Their address is the service's to choose, and it tells no more of it. */
const DETAIL = /\/moru\/v\d+\/get\/document\w*(?:\/[\w-]+)+$/

/** The page of a document, with its attachments and its menu. */
export function useDocument({ Guid, ContentUrl, IsSign, Isexample }: DocumentExtras) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { size, chooseSize } = useReading()
  const openFile = useAttachments()
  const address = contentAddress<StateReply<PartyDocumentItem>>(ContentUrl)
  const Token = mayHaveToken(address, DETAIL) ? useServices().LOGIN_TOKEN : undefined
  const { PartyMemberGUID, OrganizShortName } = getPartyMemberInfo() ?? {}
  const tellList = () => win.fire(DOCUMENT_LIST, 'refreshData')

  // Loading it with the member's GUID is what signs it.
  const { item, state } = useDetail(async () => {
    const answer = await getWrapped(address, { Token, Guid, PartyMemberGUID })
    const item = answer.ok && entityOf(answer.body)
    if (!item) return { ok: false }
    if (!isSet(IsSign)) tellList()
    return { item }
  })
  const body = computed(() => sortFiles(item.value?.DocumentContent, item.value?.FileEntityList))

  function leave() {
    tellList()
    win.close()
  }
  win.onBack(leave)

  const remove = useDocumentRemoval(leave, ['确认删除吗？', '是否删除', '删除'])

  const openMenu = () =>
    win.menu({
      删除: isPartyAdmin() && String(Isexample) === '0' && (() => remove(Guid)),
      学习心得: () => win.open('party/wjxx_xxxd_fabu', { WJData: item.value ?? {} }),
      字体设置: chooseSize,
    })

  return { size, openFile, OrganizShortName, item, state, body, openMenu }
}
