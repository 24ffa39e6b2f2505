/*
 * Lists public opinion posts and runs the page of a single one. The list merges the posts of the
 * clerk's own service with recommended ones. A tap notes either an id or the whole post, and the
 * detail page derives everything else from that note: with an id it fetches the post and allows
 * comments, with a post it merely shows it. After a post has been published, an event renews the
 * list.
 */
import { ref } from 'vue'
import { useAction } from '@/components/action'
import { useDetail } from '@/components/detail'
import { useRestored } from '@/components/restored'
import { useUnpublished } from '@/components/unsaved'
import { listed, rowsOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { withoutBlanks } from '@/core/texts'
import { clearFocus } from '@/runtime/keyboard'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import { FORMAT, useAudience } from './audience'
import { useGovernmentEndpoints } from './endpoints'
import { refresh } from './events'
import { useGovernmentList } from './list'
import { mergedPages } from './pages'
import { byText, useLike, useOwnReaction } from './reactions'
import type { PublicOpinionPost } from './records'
import { useShareSheet } from './shareSheet'

/** A post of the clerk's own region, not a recommended one. */
export const isPrivate = ({ DataType }: PublicOpinionPost) => DataType === 'Diary'

/** What the list notes for the detail: a post to fetch, or the post itself. */
export interface TappedPost {
  mqsdId?: string
  /**
   * A boolean as text: the detail page compares it with 'true'.
   */
  mqsdPingLun?: string
  /**
   * A list with the one post, or an empty text to overwrite a post handed over earlier, which the
   * detail page would otherwise prefer to the id.
   */
  mqsdPublicEntity?: PublicOpinionPost[] | ''
}

export function usePostList() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { isStaff, USERTOKEN: Token, V3_TOKEN, ROLES } = useAudience()
  const { mqsdUrl, mqsdPublicList, mqsdDelUrl } = useGovernmentEndpoints()
  const openSheet = useShareSheet('民情速递')

  // Takes the page first and the size later, because `mergedPages` chooses the size.
  const own = (PageIndex: number) => (PageSize: number) =>
    getWrapped(mqsdUrl, { format: FORMAT, Token, DataType: 0, PageSize, PageIndex })
  const recommended = (pageIndex: number) => (pageSize: number) =>
    getWrapped(mqsdPublicList, { roleID: ROLES, Token: V3_TOKEN, pageSize, pageIndex })
  const list = useGovernmentList(mergedPages(isStaff && own, recommended), {
    keepsRows: !isStaff,
  })
  win.on(refresh, list.renew)

  /** A private post is fetched anew by the detail; any other is handed over as it is. */
  function open(post: PublicOpinionPost, toComment = false) {
    // Handing over a post leaves an older `mqsdId` in the store. That does no harm, since the
    // detail page ignores the id once it has a post.
    const tapped: TappedPost =
      isStaff && isPrivate(post)
        ? { mqsdId: post.DiaryGUID, mqsdPingLun: String(toComment), mqsdPublicEntity: '' }
        : { mqsdPublicEntity: [post] }
    // A full store still holds the post that was read before.
    const noted = Object.entries(tapped).every(([key, value]) => cache.set(key, value))
    // If even one value wasn't stored, the whole note goes along as parameters, which take
    // precedence over the store.
    win.open('goverment/goverment_mqsd_detail', noted ? {} : tapped, { id: 'mqsdDetail' })
  }

  const deletion = useAction({
    waiting: '删除中...',
    // The service is told the `ID`, whereas the row is found by its `DiaryGUID` afterwards.
    send: ({ ID }: PublicOpinionPost) => byText(['成功'], getWrapped(mqsdDelUrl, { Token, DiaryID: ID })),
    done(_reply, { DiaryGUID }) {
      void list.takeOut((post) => post.DiaryGUID === DiaryGUID)
      win.toast('删除成功')
    },
  })

  return {
    list,
    open,
    like: useLike((guid) => list.rows.find((post) => isPrivate(post) && post.DiaryGUID === guid)),
    // The deletion starts only from the entry of this menu, which serves as the confirmation.
    remove: (post: PublicOpinionPost) => win.menu({ 确认删除: () => deletion.run(post) }),
    share: (post: PublicOpinionPost) => openSheet(post.DiaryContent ?? '', post.ShareUrl),
  }
}

/** `tapped` is given where the store had no room for it. */
export function usePostDetail(tapped: TappedPost) {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { isStaff, USERTOKEN: Token } = useAudience()
  const { mqsdUrl, mqsdZanUrl } = useGovernmentEndpoints()
  const ownReaction = useOwnReaction()

  // `??` lets an empty text through, so an empty `mqsdPublicEntity` among the parameters isn't
  // replaced by an old post from the store.
  const noted = <Key extends keyof TappedPost>(key: Key) => tapped[key] ?? cache.get<TappedPost[Key]>(key)
  const [handedOver] = listed(noted('mqsdPublicEntity') || undefined)
  // Filled only for staff without a handed-over post. An empty id means that nothing is fetched
  // and the page isn't interactive.
  const CmdID = (isStaff && !handedOver && noted('mqsdId')) || ''

  const {
    item: post,
    state,
    refresh: reload,
  } = useDetail(async () => {
    if (!CmdID) return { item: handedOver }
    const answer = await getWrapped(mqsdUrl, { format: FORMAT, Token, CmdID, DataType: 3 })
    // The service answers with rows even for a single post. Without any, the item is `undefined`.
    return answer.ok ? { item: rowsOf(answer.body)[0] } : answer
  })

  const typed = ref('')
  useUnpublished(() => typed.value.trim())
  // The id is part of the key, so a comment begun under one post doesn't turn up under another.
  useRestored(CmdID && `public_opinion_comment_${CmdID}`, { typed })
  const commenting = useAction({
    checks: (text) => [[!text, '评论内容不能为空']],
    sendsEntries: true,
    send: (CommentContent: string) =>
      byText(
        ['成功'],
        getWrapped(mqsdZanUrl, { format: FORMAT, Token, CommentContent, DataType: 1, DiaryGuid: CmdID }),
      ),
    // The post doesn't load again by itself while a comment is being written, but this one may be there already.
    failed(text) {
      win.toast(text)
      void reload()
    },
    done(_reply, text) {
      // The new comment is appended on the phone, after the existing ones, instead of fetching the
      // post again. A post without comments starts with an empty list.
      if (post.value) post.value.ListComment = [...listed(post.value.ListComment), ownReaction(CmdID, text)]
      typed.value = ''
      clearFocus()
    },
  })

  return {
    post,
    state,
    interactive: !!CmdID,
    toComment: noted('mqsdPingLun') === 'true',
    like: useLike(() => post.value),
    typed,
    // The text is handed over as an argument, so the check, the request and the comment shown
    // afterwards all use the same words, whatever is typed meanwhile.
    comment: () => commenting.run(withoutBlanks(typed.value)),
  }
}
