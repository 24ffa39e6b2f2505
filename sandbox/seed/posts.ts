import type { FileEntity } from '@/core/uploads'
import { Refusal, type Call } from '../frame/call'
import { takeOut } from '../frame/rows'
import { pictureUrl, served } from '../frame/uploads'
import type { Branch } from './branches'
import { guid } from './identifiers'
import type { Person } from './people'

/** What a member has written: an activity, a wish, or something below one. */
export interface Post {
  guid: string
  author: Person
  /** The author's at that time. */
  branch?: Branch
  time: number
  text: string
  pictures: FileEntity[]
}

/** The sandbox's own pictures, as if they had been uploaded: `pictures('room-1 room-2')`. */
export const pictures = (names = ''): FileEntity[] =>
  (names.match(/\S+/g) ?? []).map((name) => ({
    FileID: guid(name),
    FileName: `${name}.jpg`,
    FileUrl: `${name}.jpg`,
    FileType: 'jpg',
    RelativeUrl: `/pictures/${name}.jpg`,
  }))

export function newPost(call: Call, author: Person, textField: string): Post {
  call.need(textField)
  const time = call.world.now()
  const text = call.text(textField)
  return {
    guid: guid(`${author.id} ${time} ${text}`),
    author,
    branch: author.member?.branch,
    time,
    text,
    pictures: call.list('FileEntityList'),
  }
}

/** The fields that have the same names in all kinds of posts. */
export const postFields = (call: Call, post: Post) => ({
  Guid: post.guid,
  HeadPhotoUrl: pictureUrl(call, post.author.headPhoto),
  OrganizName: post.branch?.OrganizShortName ?? '',
  FileEntityList: served(call, post.pictures),
})

/** Deletes a post. Only its author may do that, and administrators of the author's or the `host`'s branch. */
export function removePost(posts: Post[], post: Post, person: Person, host = post) {
  const administers = ({ branch }: Post) => person.member?.administrator && person.member.branch === branch
  if (post.author !== person && !administers(post) && !administers(host)) throw new Refusal('无权删除', 403)
  takeOut(posts, post)
}
