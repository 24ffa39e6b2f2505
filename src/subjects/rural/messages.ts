/*
 * Runs the detail page of one supply or demand post and its message board. Once the post has
 * loaded, the watcher fetches the messages, and each message that was sent fetches them again.
 * `board` holds what the page shows of them, while `write` leads from the prompt to the sending.
 */
import { reactive, watch } from 'vue'
import { useAction } from '@/components/action'
import { failureText } from '@/core/messages'
import { getUserEntity } from '@/core/records'
import { isRefusal, rowsOf } from '@/core/replies'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { DEMAND, SUPPLY } from './records'
import { useRuralDetail, useRuralRequests } from './requests'

const BUSY = '服务器忙，请稍后重试！'

/**
 * The sides differ in the id field of a sent message, the failure texts and the brackets of the
 * tab.
 */
const SIDES = {
  [SUPPLY]: {
    idField: 'goodId',
    unread: BUSY,
    unsent: () => BUSY,
    tab: (count: number) => `留言累计(${count})`,
  },
  [DEMAND]: {
    idField: 'buyId',
    unread: '获取留言信息失败，请稍后再试',
    unsent: failureText,
    tab: (count: number) => `留言累计（${count}）`,
  },
}

/** A post of the supply-and-demand board with the messages below it. */
export function useGoodsPost(goodsId: string, supplyOrBuy: keyof typeof SIDES) {
  const win = useWindow()
  const { post } = useRuralRequests()
  const { goodsDetailUrl, msgCommitAndreplyListUrl, sendmsgCommitUrl } = useRuralEndpoints()
  const side = SIDES[supplyOrBuy]
  const user = getUserEntity()?.EntityT
  const { item, state } = useRuralDetail(goodsDetailUrl(goodsId), { supplyOrBuy })

  const board = reactive({
    tab: side.tab(0),
    shown: 0,
    failed: false,
    messages: undefined as string[] | undefined,
  })
  /** A message that couldn't be sent. It is filled in when the user tries again. */
  let unsent = ''

  async function getMessageList() {
    board.failed = false
    const answer = await post(msgCommitAndreplyListUrl(goodsId))
    // Messages from an earlier fetch stay in `board` beside the failure flag.
    if (!answer.ok || isRefusal(answer.body)) {
      board.failed = true
      return win.toast(side.unread)
    }
    const messages = rowsOf(answer.body).map(({ msgCommit }) => msgCommit?.msg ?? '')
    // A `TotalCount` that is missing, zero or no number gives way to the rows received: "25" with
    // 10 rows shows 25, none with 10 rows shows 10.
    Object.assign(board, { messages, tab: side.tab(Number(answer.body.TotalCount) || messages.length) })
  }
  watch(item, (found) => found && getMessageList())

  const { run: addgoodsMessage } = useAction({
    waiting: '',
    lookIn: '留言列表',
    send: (msg: string) =>
      post(sendmsgCommitUrl, { [side.idField]: goodsId, msg, phoneNumber: user?.Mobile }),
    // The side's own text is for failures that came with a reply; without one, `text` is shown.
    failed: (text, reply) => win.toast(reply ? side.unsent() : text),
    done() {
      unsent = ''
      win.toast('留言成功！')
      board.shown = 1
      void getMessageList()
    },
  })

  async function write(): Promise<void> {
    if (!user) return win.toast('请先登录!')
    const typed = await win.prompt('', '留言', '请输入留言内容', 'text', unsent)
    if (typed === undefined) return
    // Kept before sending, since only `done` clears it.
    unsent = typed.trim()
    if (unsent) return addgoodsMessage(unsent)
    win.toast('留言内容不能为空!')
    // `unsent` is empty by now, so blank input leads to an empty prompt.
    return write()
  }

  return { item, state, board, getMessageList, write }
}

export type GoodsPost = ReturnType<typeof useGoodsPost>
