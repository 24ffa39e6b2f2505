import { useRecovery } from '@/components/recovery'
import { type Time, getYMDHMDate } from '@/core/dates'
import { NO_NETWORK } from '@/core/messages'
import { outbox } from '@/core/outbox'
import { PARTY_HOME } from '@/core/partyHome'
import { getPartyMemberInfo } from '@/core/records'
import { type Coded, type StateReply, _SUCCESS, listed, succeeded } from '@/core/replies'
import { useServices } from '@/core/services'
import { type Answer, mayHaveArrived, request } from '@/runtime/request'
import { type PageWindow, useWindow } from '@/runtime/window'
import { useNoticeEndpoints } from './endpoints'
import { tellDeleted } from './windows'

export interface NoticePushUser {
  /** Empty for a member of another branch. */
  UserGuid: string
  UserGloabId: string
  UserName: string
}

const KINDS = {
  meeting: { key: 'user_cache_shykSameToNotice', ForeignType: 1 },
  themeDay: { key: 'user_cache_ztdrSameToNotice', ForeignType: 2 },
} as const

const FROM_PHONE = 2
const PUSHED = 101

/** The meetings and theme days that were published here since the app was opened. */
const published = new Set<string>()

/**
 * Sends a message about a new meeting or theme day to members' notice centres. Until it is answered,
 * `resend` tries again.
 */
export function useNoticePush(kind: keyof typeof KINDS) {
  const win = useWindow()
  const { SHYK_SAME_TO_NOTICE } = useNoticeEndpoints()
  const { key, ForeignType } = KINDS[kind]
  const { post, takeOut, resend } = outbox<Record<string, unknown>>(key, (push, Token) =>
    request(SHYK_SAME_TO_NOTICE, { json: { Token, ...push }, again: true, named: true }),
  )

  /** Runs on after the window has closed. */
  async function sameToNotice(ForeignGuid: string, title: string, UserList: NoticePushUser[], text = title) {
    published.add(ForeignGuid)
    const answered = await post({
      ForeignGuid,
      NoticeTitle: title,
      NoticeDesc: text,
      NoticeHtmlDesc: text,
      NoticeImage: '',
      Platform: FROM_PHONE,
      NoticeType: PUSHED,
      ForeignType,
      UserList,
      FileEntityList: [],
      AttachEntityList: [],
    })
    if (answered) win.fire(PARTY_HOME, 'refreshData')
  }

  /** Waits for the answer to a deletion. Nobody is told later of what is gone, or may be: the answer can get lost. */
  async function withdrawn<Body extends Coded>(ForeignGuid: string, deletion: Promise<Answer<Body>>) {
    const answer = await deletion
    if (answer.ok ? succeeded(answer.body) : mayHaveArrived(answer))
      takeOut((push) => push.ForeignGuid === ForeignGuid)
    return answer
  }

  return { sameToNotice, withdrawn, resend }
}

/** Sends the messages that have got no answer, now and whenever the network is back. */
export function useLeftoverPushes() {
  const boxes = [useNoticePush('meeting'), useNoticePush('themeDay')]
  const resend = () => boxes.forEach((box) => void box.resend())
  resend()
  useRecovery(() => NO_NETWORK, resend)
}

/** A meeting or theme day as its branch's list shows it, with the time of its publication. */
interface ListedNotice {
  Guid: string
  ThemeTitle: string
  StartTime: Time
  PostTime?: number
  AddTime?: number
}

/** Milliseconds after which a notice in the list is an older one of the same title and time. */
const LATELY = 10 * 60_000

/**
 * For a new notice whose answer is lost: what the service would have answered, if the notice stands in its branch's
 * list. Otherwise nobody would tell the participants.
 */
export async function listedNotice(
  { sleep }: Pick<PageWindow, 'sleep'>,
  ask: () => Promise<Answer<StateReply<unknown, ListedNotice>>>,
  title: string,
  start: string,
) {
  let list = await ask()
  // A connection that broke with the answer is often back some seconds later.
  for (let tries = 1; !list.ok && tries < 8; tries++) {
    await sleep(1000)
    list = await ask()
  }
  if (!list.ok) return undefined
  const { EntityListT, SystemTime } = list.body
  const found = listed(EntityListT).find(
    ({ Guid, ThemeTitle, StartTime, PostTime, AddTime }) =>
      // Two groups may meet at the same time under the same title.
      !published.has(Guid) &&
      String(ThemeTitle).trim() === title.trim() &&
      getYMDHMDate(StartTime) === start &&
      !(Number(SystemTime) - Number(PostTime ?? AddTime) > LATELY),
  )
  return found && { StateCode: _SUCCESS, EntityT: { Guid: found.Guid } }
}

/**
 * Deletes a message about something that is gone, even when the window closes meanwhile. False when the notice centre
 * can't be reached.
 */
export function useStaleMessage() {
  const win = useWindow()
  const { COMMON_HEADER_POST: headers } = useServices()
  const { NOTICE_DELETE } = useNoticeEndpoints()
  return async (messageId: string) => {
    const UserId = getPartyMemberInfo()?.MemberGloabId
    const answer = await request(NOTICE_DELETE, { json: { UserId, MessageId: [messageId] }, headers })
    if (answer.ok && succeeded(answer.body)) tellDeleted(win, messageId)
    return answer.ok
  }
}
