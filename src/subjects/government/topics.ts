import type { Topic } from './records'

export const topicText = (topic?: Topic) => (topic ? `#${topic.TopicName}#` : '')

/** The first topic joins the end of the text; another takes its place, unless the writer has removed it. */
export const withTopic = (text: string, former: string, next: string) =>
  former ? text.replace(former, () => next) : text + next

/** What stands before the topic's first mention, the topic, and the rest. */
export function aroundTopic(text: string, topic: string) {
  const start = text.indexOf(topic)
  return start < 0 ? [text, '', ''] : [text.slice(0, start), topic, text.slice(start + topic.length)]
}
