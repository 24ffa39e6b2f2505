/*
 * Serves the message centre: counts, lists, details, marking, removal and sending. All messages of
 * a world lie in one list, with a copy for each recipient. Every handler but `send` goes through
 * `inbox`, which checks the caller and picks out their copies; `send` is for administrators and
 * adds new ones.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type Call, type Routes } from '../frame/call'
import { mic } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { takeOut } from '../frame/rows'
import { timeText } from '../frame/times'
import { pictureUrl } from '../frame/uploads'
import { useMessages, type Message } from '../seed/messages'
import { globalId } from '../seed/people'

/**
 * `fetch` lists the topics in this order, including those without messages.
 */
const TOPICS = { customNotice: '支部通知', meeting: '会议活动', system: '系统通知' }
const KINDS: Record<string, string> = {
  branchNotice: '支部通知',
  shyk: '三会一课',
  ztdr: '主题党日',
  gljzzshh: '组织生活会',
  lddy_js: '流动党员',
}

/** Everybody reads their own messages only. */
function inbox(call: Call) {
  const me = globalId(signedInMember(call))
  if (call.text('userId') !== me) throw new Refusal('无权访问他人的消息', 403)
  // The array is new, but its messages are the stored ones: changing one lasts, while removing one
  // must be done on the world's own list.
  return useMessages(call.world).filter(({ to }) => to === me)
}

const unread = (messages: Message[]) => messages.filter(({ read }) => !read).length

const rows = (call: Call, messages: Message[]) =>
  call.page(messages).map(({ id, read, title, issued, foreignId, type }) => ({
    MessageId: id,
    Read: read,
    LastMsgTitle: title,
    IssuedDate: timeText(issued),
    ForeignId: foreignId,
    Classification: [{ Type: type, Name: KINDS[type] ?? '', Icon: '' }],
  }))

/**
 * Paths are relative here; the prefix is added where `routes` is made.
 */
const centre: Routes = {
  unReadCount: (call) => mic(unread(inbox(call))),
  fetch: (call) =>
    mic(
      Object.entries(TOPICS).map(([Topic, TopicName]) => {
        // Unread messages are counted over the whole topic, though `rows` returns only a page of
        // it.
        const messages = inbox(call).filter(({ topic }) => topic === Topic)
        return { Topic, TopicName, UnReadTotal: unread(messages), Messages: rows(call, messages) }
      }),
    ),
  'topic/fetch': (call) => {
    const page = rows(
      call,
      inbox(call).filter(({ topic }) => topic === call.text('topic')),
    )
    // A page without messages is sent as null, not as an empty list.
    return mic({ Data: page.length ? page : null })
  },
  detail: (call) => {
    // The search covers only the caller's inbox, so the id of somebody else's message gives null,
    // as does a message without a body. Looking at the details doesn't mark the message as read.
    const message = inbox(call).find(({ id }) => id === call.text('messageId'))
    if (!message?.body) return mic(null)
    const { content, publisher = '', pictures = [], files = [] } = message.body
    return mic({
      MessageId: message.id,
      Content: content,
      UpdateDate: timeText(message.issued),
      TopicPic: pictures.map((name) => pictureUrl(call, name)),
      Attach: files.map(({ Url, Name }) => ({ Url: pictureUrl(call, Url), Name })),
      PublishUser: publisher,
      NoticeType: 1,
    })
  },
  'read/mark': (call) => {
    // `||=` can only turn unread into read, so messages that aren't named keep their state.
    for (const message of inbox(call)) message.read ||= call.list('MessageIds').includes(message.id)
    return mic(null)
  },
  remove: (call) => {
    const gone = inbox(call).filter(({ id }) => call.list('MessageId').includes(id))
    const messages = useMessages(call.world)
    // `takeOut` compares the objects and not their ids. That matters because the copies of one
    // notice share an id, and those of other recipients must stay.
    for (const message of gone) takeOut(messages, message)
    return mic(null)
  },
  send: (call) => {
    const publisher = globalId(signedInAdministrator(call))
    call.need('Content', 'ToUsers')
    const content = call.text('Content')
    // One id for all recipients, made before the loop. Each still gets an object of their own, so
    // that `read` is kept per person.
    const id = randomUUID().replaceAll('-', '')
    for (const to of call.list<string>('ToUsers'))
      useMessages(call.world).unshift({
        id,
        to,
        topic: 'customNotice',
        type: 'branchNotice',
        title: content,
        foreignId: '',
        issued: call.world.now(),
        read: false,
        body: { content, publisher, pictures: call.list('TopicPic'), files: call.list('Attach') },
      })
    return mic(null)
  },
}

/**
 * For example, `topic/fetch` becomes `/app/apiv1/message/center/topic/fetch`.
 */
export const routes: Routes = Object.fromEntries(
  Object.entries(centre).map(([path, handler]) => [`/app/apiv1/message/center/${path}`, handler]),
)
