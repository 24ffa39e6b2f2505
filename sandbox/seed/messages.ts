import { seed } from '../frame/world'

/** A message in one member's notice centre. */
export interface Message {
  id: string
  /** The member's global id. */
  to: string
  topic: 'customNotice' | 'meeting' | 'system'
  /** Its classification: "shyk", "ztdr" … */
  type: string
  title: string
  /** What it is about: the meeting, the theme day. */
  foreignId: string
  issued: number
  read: boolean
}

/** The newest first. */
export const useMessages = seed((): Message[] => [])
