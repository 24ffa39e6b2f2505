/*
 * Sets up a document page from what its opener passes: the content address, the GUID and two
 * flags. `useDetail` loads the item, and the first load that succeeds on an unsigned document
 * announces the change. The loaded item feeds the sorted files of the body and the study form that
 * the menu opens. Deletion closes the window once it has gone through.
 */
import { computed } from 'vue'
import { useAttachments } from '@/components/article/attachments'
import { sortFiles } from '@/components/article/files'
import { useReading } from '@/components/article/reading'
import { requiredItemOf, useDetail } from '@/components/detail'
import { isSet } from '@/core/flags'
import { READING, contentAddress, mayHaveToken } from '@/core/ownServices'
import { getPartyMemberInfo } from '@/core/records'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { isPartyAdmin } from '@/core/roles'
import { useServices } from '@/core/services'
import { noteChange } from '@/runtime/changes'
import { useWindow } from '@/runtime/window'
import type { PartyDocumentItem } from './records'
import { useDocumentRemoval } from './removal'

export interface DocumentExtras {
  Guid: string
  ContentUrl: string
  IsSign?: number | string
  /** Only with 0 can an administrator delete the document. */
  Isexample?: number | string
}

/** The page of a document, with its attachments and its menu. */
export function useDocument({ Guid, ContentUrl, IsSign, Isexample }: DocumentExtras) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { size, chooseSize } = useReading()
  const openFile = useAttachments()
  const address = contentAddress<StateReply<PartyDocumentItem>>(ContentUrl)
  // `ContentUrl` comes from the opener, so the user's token is attached only if `mayHaveToken`
  // accepts the address; otherwise `Token` is undefined.
  const Token = mayHaveToken(address, READING) ? useServices().LOGIN_TOKEN : undefined
  const { PartyMemberGUID, OrganizShortName } = getPartyMemberInfo() ?? {}
  let signed = isSet(IsSign)

  // Loading it with the member's GUID is what signs it.
  const { item, state } = useDetail(async () => {
    const found = requiredItemOf(await getWrapped(address, { Token, Guid, PartyMemberGUID }))
    // A result with `ok` in it holds no item and signs nothing. `signed` is set before the
    // announcement, so a later load doesn't announce it again.
    if (!('ok' in found) && !signed) {
      signed = true
      noteChange()
    }
    return found
  })
  const body = computed(() => sortFiles(item.value?.DocumentContent, item.value?.FileEntityList))

  const remove = useDocumentRemoval(() => win.close(), ['确认删除吗？', '是否删除', '删除'])

  // `String` lets 0 and '0' both pass, while a missing flag becomes 'undefined' and offers no
  // deletion.
  const openMenu = () =>
    win.menu({
      删除: isPartyAdmin() && String(Isexample) === '0' && (() => remove(Guid)),
      学习心得: () => win.open('party/wjxx_xxxd_fabu', { WJData: item.value ?? {} }),
      字体设置: chooseSize,
    })

  return { size, openFile, OrganizShortName, item, state, body, openMenu }
}
