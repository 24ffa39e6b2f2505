/*
 * Holds the form that publishes or changes an openness item, and the pieces that other news forms
 * can reuse. The opening data decides between the two modes once, at setup; the request address,
 * the messages and the extra fields of the post all follow from that. The shared publish form
 * gathers text and files, runs the check and then calls send, and done tells the other windows.
 */
import { reactive, toRef } from 'vue'
import { usePublishForm } from '@/components/publish/form'
import { tellPartyHome } from '@/core/partyHome'
import { getUserEntity } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import type { FileEntity } from '@/core/uploads'
import { useWindow } from '@/runtime/window'
import { _IDENTIFER_DWGK, classOf } from './constants'
import { useNewsLookUp } from './detail'
import { useBranchNewsEndpoints } from './endpoints'
import type { BranchNewsItem } from './records'
import { OPENNESS_LIST } from './windows'

interface Opening {
  /**
   * Only 1 together with an item means a change. With any other value a given item is ignored and
   * a new one is published.
   */
  identify?: number
  item?: BranchNewsItem
  /**
   * When an item is changed, these take the place of its own AttachEntityList.
   */
  actem?: FileEntity[]
  NewsType?: string
}

/** What every post to a branch's columns begins with: who sends it, and where it goes. */
export const usePostHead = (Identifer = _IDENTIFER_DWGK) => ({
  Token: useServices().LOGIN_TOKEN,
  ClassID: classOf(Identifer),
  Identifer,
  OrganizID: '',
  OrganizCode: '',
  PartyMemberID: getUserEntity()?.EntityT.Id,
})

/** Text and files of an item, for the form that changes it. */
export const partsOf = (item?: Partial<BranchNewsItem>) => ({
  content: item?.NewsContent,
  pictures: item?.FileEntityList,
  attachments: item?.AttachEntityList,
})

/** What the form holds of an openness item. */
const taken = (item?: BranchNewsItem) => ({ fields: { title: item?.NewsTitle ?? '' }, ...partsOf(item) })

/** Publishes an openness item of the branch, or changes one; an item of another column stays in it. */
export function useOpennessForm({ identify, item, actem, NewsType }: Opening, takesAttachments = true) {
  const win = useWindow()
  const { postJson } = useRequests()
  // An identifier of news_1007 gives ClassID 72; without a NewsType both default to openness, 60
  // and news_1002.
  const head = usePostHead(NewsType)
  const { POST_OPEN_API, POST_UPDATE_API } = useBranchNewsEndpoints()
  const edited = identify === 1 ? item : undefined
  const fields = reactive(taken(edited).fields)
  const title = toRef(fields, 'title')

  const form = usePublishForm({
    draftKey: 'user_cache_dwgk_content',
    edited: edited && {
      item: { ...edited, AttachEntityList: actem },
      taken,
      load: useNewsLookUp({ ...edited, NewsType }),
    },
    fields,
    attachments: takesAttachments ? {} : { limit: 0 },
    waiting: edited ? '正在保存...' : '正在发布...',
    lookIn: '党务公开列表',
    // A title of blanks only counts as empty, since the trimmed title is what gets sent.
    checks: ({ text }) => [[!title.value.trim() || !text, '标题或内容不能为空']],
    // The first picture also becomes the theme picture. AttachEntityList is left out entirely
    // where the form takes no attachments, and NewsGuid is present only for a change.
    send: ({ content, pictures, attachments }) =>
      postJson(edited ? POST_UPDATE_API : POST_OPEN_API, {
        ...head,
        NewsTitle: title.value.trim(),
        NewsContent: content,
        IsPublic: '0',
        FileEntityList: pictures,
        ThemeImgUrl: pictures[0]?.RelativeUrl ?? '',
        ...(takesAttachments && { AttachEntityList: attachments }),
        ...(edited && { NewsGuid: edited.Guid }),
      }),
    done() {
      win.toast(edited ? '修改成功!' : '发布成功!')
      if (!edited) win.fire(OPENNESS_LIST, 'refreshData')
      tellPartyHome(win)
      win.close()
    },
  })

  return { title, form }
}
