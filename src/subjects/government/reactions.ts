import { useAction } from '@/components/action'
import { type Coded, _SUCCESS, listed } from '@/core/replies'
import { useRequests } from '@/core/requests'
import type { Answer } from '@/runtime/request'
import { FORMAT, useAudience } from './audience'
import { useGovernmentEndpoints } from './endpoints'
import type { PostReaction, PublicOpinionPost } from './records'

const LIKED = '点赞成功'
const UNLIKED = '取消点赞成功'

/** In the staff service's replies to a change, only the text tells whether it succeeded, not the code. */
export async function byText(texts: string[], question: Promise<Answer<Coded>>): Promise<Answer<Coded>> {
  const answer = await question
  if (!answer.ok) return answer
  const { StateInfo = '' } = answer.body
  return { ...answer, body: { StateInfo, StateCode: texts.includes(StateInfo) ? _SUCCESS : 0 } }
}

export const isOwn = ({ UserToken }: { UserToken?: string }) => !!UserToken

/** The viewer's like or, with a text, comment, as the service would list it. */
export function useOwnReaction() {
  const { USERTRUENAME, USERTOKEN } = useAudience()
  return (DiaryGUID: string, CommentContent = ''): PostReaction => ({
    DiaryGUID,
    DataType: CommentContent ? '1' : '0',
    CommentContent,
    UserName: USERTRUENAME,
    UserToken: USERTOKEN,
  })
}

/** Likes a post or takes the like back. `find` runs after the reply, because the list may have been reloaded. */
export function useLike(find: (guid: string) => PublicOpinionPost | undefined) {
  const { getWrapped } = useRequests()
  const { USERTOKEN: Token } = useAudience()
  const { mqsdZanUrl } = useGovernmentEndpoints()
  const ownReaction = useOwnReaction()

  return useAction({
    eachRow: true,
    send: (DiaryGuid: string) =>
      byText([LIKED, UNLIKED], getWrapped(mqsdZanUrl, { format: FORMAT, Token, DataType: 0, DiaryGuid })),
    done({ StateInfo }, guid) {
      const post = find(guid)
      if (!post) return
      const others = listed(post.ListGood).filter((like) => !isOwn(like))
      post.ListGood = StateInfo === LIKED ? [...others, ownReaction(guid)] : others
    },
  }).run
}
