import type { Topic } from './records'

export const topicText = (topic?: Topic) => (topic?.TopicName ? `#${topic.TopicName}#` : '')

/** The first topic joins the end of the text; another takes its place, unless the writer has removed it. */
export const withTopic = (text: string, former: string, next: string) =>
  former ? text.replace(former, () => next) : text + next
