import { watch } from 'vue'
import { useAction } from '@/components/action'
import { useDetail } from '@/components/detail'
import { unlessRefused } from '@/components/failure'
import { DELETION } from '@/core/dialogs'
import { isSet } from '@/core/flags'
import { tellPartyHome } from '@/core/partyHome'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useVoteEndpoints } from './endpoints'
import type { Vote, VoteItem } from './records'

/** Whether a vote has ended, by the service's clock. */
export const withState = (vote: Vote, systemTime?: number | string) => ({
  ...vote,
  ended: vote.EndTime <= Number(systemTime),
})

export function rulesText({ IsTrueName, VoteType, MaxItem }: Vote) {
  const most = Number(MaxItem) ? `,最多可选${MaxItem}项` : ''
  return (isSet(IsTrueName) ? '记名投票,' : '不记名投票,') + (isSet(VoteType) ? `多选${most}` : '单选')
}

export function useVote(VoteGuid: string) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { voteDetail, voteVoting, voteDelete } = useVoteEndpoints()
  const fields = { format: 'json', Token: useServices().LOGIN_TOKEN, VoteGuid }

  const { item, state, refresh } = useDetail(async () => {
    const answer = unlessRefused(await getWrapped(voteDetail, fields))
    if (!answer.ok) return answer
    const found = entityOf(answer.body)
    return { item: found && withState(found, answer.body.SystemTime) }
  })

  /** Why the last vote failed. The user can try again, so it is told only when the ballot has gone without their vote. */
  let refusal = ''
  watch(item, (vote) => {
    if (refusal && vote?.ended && !isSet(vote.IsVote)) win.toast(refusal)
    refusal = ''
  })

  const cast = useAction({
    checks: (chosen) => [[!chosen.length, '请先选择投票项!']],
    waiting: '正在投票...',
    send: (chosen: VoteItem[]) =>
      postJson(voteVoting, {
        ...fields,
        VoteItemEntityList: chosen.map(({ VoteItemGuid, VoteItemTitle, VoteItemThemUrl, TicketNumber }) => ({
          VoteItemGuid,
          VoteItemTitle,
          VoteItemThemUrl,
          TicketNumber: Number(TicketNumber ?? 0) + 1,
        })),
      }),
    async done() {
      await refresh()
      // The vote has been counted. If the results can't be loaded, the ballot must not be shown again.
      if (state.value) item.value = undefined
    },
    // The vote loads again, and the ticks stay unless it has ended or has been counted.
    failed(_text, reply) {
      refusal = reply?.StateInfo || '投票已结束'
    },
  })

  const remove = useAction({
    confirm: DELETION,
    waiting: '删除中...',
    send: () => getWrapped(voteDelete, fields),
    done() {
      tellPartyHome(win)
      win.close()
    },
  })

  return { vote: item, state, cast, remove }
}
