/*
 * Holds the entries of a new vote, checks them and publishes them. The fields live in one reactive
 * form; the description comes from a draft, while the others are handed to the helpers for unsaved
 * and restored entries. The picture arrives by event. Publishing runs the checks, posts the vote
 * and, once that is done, drops the draft and closes the window. A deadline is compared with the
 * clock twice, when it is picked and again when the vote is published.
 */
import { reactive, toRefs } from 'vue'
import { type Checks, useAction } from '@/components/action'
import { useDraft } from '@/components/publish/draft'
import { useRestored } from '@/components/restored'
import { minuteOf, notOver } from '@/components/timeSpan'
import { useUnsaved } from '@/components/unsaved'
import { lineCheck } from '@/core/checks'
import { CurentTime, getYMDHMDate } from '@/core/dates'
import { tellPartyHome } from '@/core/partyHome'
import { templateAddresses, templatePath } from '@/core/posters'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { utf16toEntities, withoutBlanks } from '@/core/texts'
import { clearFocus } from '@/runtime/keyboard'
import { useWindow } from '@/runtime/window'
import { useVoteEndpoints } from './endpoints'
import { getThemePic } from './events'

export const MOST_OPTIONS = 50
const PICTURE = 'vote_theme_pic'
const HOUR = 3_600_000

interface Entries {
  title: string
  maxItem: number
  options: string[]
  description: string
  deadline: string
}

/** Why a deadline is refused, if it is. It may have passed while it stood in the form. */
const problemWith = (end: string) => notOver('end', { start: '', end }, Date.now())

/**
 * Each pair tells whether the check stops and with which message. With `maxItem` 3 and two blank
 * options, 2 < 3 comes before the complaint about blank options. The empty deadline stands before
 * the comparison with the clock, so it gets a message of its own.
 */
export const voteChecks = ({ title, maxItem, options, description, deadline }: Entries): Checks => [
  lineCheck('标题', title),
  [options.length < maxItem, '投票选项个数不能少于最多可选个数'],
  [options.some((option) => !option.trim()), '投票选项内容不能为空'],
  lineCheck('投票描述', description),
  [!deadline, '截止日期不能为空'],
  [problemWith(deadline), problemWith(deadline)],
]

export function useVoteForm() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { votePublish } = useVoteEndpoints()
  const { draft, forget } = useDraft('user_cache_vote_content', '')

  // The picture starts as the template, with its address and its server path, so a vote can be
  // published without choosing one.
  const form = reactive({
    picture: { themePic: templateAddresses([PICTURE])[0], relativeUrl: templatePath(PICTURE) },
    title: '',
    multiple: false,
    maxItem: 1,
    options: ['', ''],
    description: draft,
    deadline: '',
    named: true,
  })

  // The description is kept as a draft.
  const { description: _, ...others } = toRefs(form)
  // `toRefs` links to the form instead of copying it: a value written here lands in `form`, and a
  // change of `form` shows here.
  const undrafted = reactive(others)
  useUnsaved(() => undrafted)
  useRestored('vote', undrafted, draft)
  win.on(getThemePic, (picture) => (form.picture = picture))

  function choosePicture() {
    clearFocus()
    win.open('party/party_v2/online_vote/online_vote_theme_pic', { resource: win.id })
  }

  // Either switch sets the limit back to 1, so a limit chosen for several items isn't carried over
  // into a single choice.
  const setMultiple = (multiple: boolean) => Object.assign(form, { multiple, maxItem: 1 })

  // At least one option stays. The limit isn't lowered along with the options: with `maxItem` 3,
  // going from three options to two makes the check 2 < 3 stop the publishing.
  function removeOption(index: number) {
    if (form.options.length > 1) form.options.splice(index, 1)
    else win.toast('最少需要一个选项!')
  }

  async function pickDeadline() {
    clearFocus()
    // Without an earlier deadline the picker starts one hour from now, 3,600,000 ms.
    const preset = form.deadline ? minuteOf(form.deadline) : new Date(Date.now() + HOUR)
    const date = await win.pickDate('datetime', preset, new Date(), undefined, '截止日期')
    // Leaving the picker without a date keeps the earlier deadline.
    if (!date) return
    const end = getYMDHMDate(date.getTime())
    // Tests the formatted text, which is what the form stores and sends, not the picked `Date`.
    const refusal = problemWith(end)
    if (refusal) win.toast(refusal)
    else form.deadline = end
  }

  const { run: publishVote } = useAction({
    checks: () => voteChecks(form),
    waiting: '投票正在发布中...',
    lookIn: '网上投票箱',
    sendsEntries: true,
    send: () =>
      postJson(votePublish, {
        Token,
        VoteTitle: utf16toEntities(withoutBlanks(form.title)),
        VoteThemUrl: form.picture.relativeUrl,
        VoteDesc: utf16toEntities(form.description.trim()),
        VoteType: form.multiple ? 1 : 0,
        MaxItem: form.maxItem,
        StartTime: CurentTime(),
        EndTime: form.deadline,
        IsLimitSign: 1,
        IsTrueName: form.named ? 1 : 0,
        VoteItemEntityList: form.options.map((VoteItemTitle) => ({ VoteItemTitle, VoteItemThemUrl: '' })),
      }),
    // The draft is dropped only here, so the description is still kept if the publishing fails.
    done() {
      forget()
      tellPartyHome(win)
      win.toast('发布成功!')
      win.close()
    },
  })

  return { form, choosePicture, setMultiple, removeOption, pickDeadline, publishVote }
}
