import type { Topic } from './records'

export const topicText = (topic?: Topic) => (topic?.TopicName ? `#${topic.TopicName}#` : '')

/** Adds the first topic to the end of the text. A later one replaces it there, unless the writer has deleted it. */
export const withTopic = (text: string, former: string, next: string) =>
  former ? text.replace(former, () => next) : text + next
