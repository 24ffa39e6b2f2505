/*
 * Keeps a board of posts with likes and comments, and lets clerks read, publish, like, comment and
 * delete. The board is seeded per world, and the handlers change it in place, so a later list
 * shows earlier changes. Posts are held newest first. Outside the board a post is known by a guid
 * derived from its number, except on deletion, which takes the number itself.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, many } from '../frame/replies'
import { signedInClerk } from '../frame/rights'
import { found, takeOut } from '../frame/rows'
import { keepFile, pictureUrl } from '../frame/uploads'
import { HOUR, seed } from '../frame/world'
import { opinion, topics } from '../seed/government'
import { guid } from '../seed/identifiers'
import { type Person, usePeople } from '../seed/people'

interface Post extends ReturnType<typeof opinion> {
  ID: number
  author: Person
  PostTime: number
  likers: Person[]
  comments: { by: Person; text: string }[]
}

const useBoard = seed((world) => {
  const people = usePeople(world)
  // Order 0 gets ID 7 and is one hour old, order 6 gets ID 1 and is 37 hours old. Likers vary from
  // none to three: order 1 has (1 + 2) % 4 = 3, order 2 has none.
  const posts = Array.from({ length: 7 }, (_, order): Post => ({
    ...opinion(order),
    ID: 7 - order,
    author: people[[1, 5, 4][order % 3]!]!,
    PostTime: world.now() - (order * 6 + 1) * HOUR,
    likers: people.slice(4, 4 + ((order + 2) % 4)),
    comments: order % 2 ? [] : [{ by: people[2]!, text: '已记录，请持续跟进。' }],
  }))
  // Counted apart from the array's length, so that a number isn't given again after a deletion.
  // The first new post gets 8.
  return { posts, lastId: posts.length }
})

const guidOf = ({ ID }: Post) => guid(`post ${ID}`)

/**
 * Turns a post into the reply for one reader. Likers, comments, photos and author are taken out of
 * the spread and put back in the reply's own form; the rest passes through unchanged.
 */
function record(call: Call, me: Person, post: Post) {
  const { author, photos, likers, comments, ...told } = post
  // Only the reader's own entries carry a token, the one sent with this call. People are compared
  // by identity, so the same person must be the same object throughout.
  const by = (person: Person) => ({
    DiaryGUID: guidOf(post),
    UserName: person.name,
    UserToken: person === me ? call.text('Token') : '',
  })
  return {
    ...told,
    ...by(author),
    DataType: 'Diary',
    HeadPhoto: pictureUrl(call, author.headPhoto),
    RegionName: '青石镇',
    ListFile: photos.map((photo) => ({ FileUrl: pictureUrl(call, photo) })),
    ListGood: likers.map((person) => ({ ...by(person), DataType: '0', CommentContent: '' })),
    ListComment: comments.map((one) => ({ ...by(one.by), DataType: '1', CommentContent: one.text })),
  }
}

function findPost(call: Call, fits: (post: Post) => boolean) {
  return found(useBoard(call.world).posts.find(fits), '该民情已被删除')
}

export const routes: Routes = {
  '/topics': () => ({ Topiclist: topics }),
  '/moru/get/diaryphoto/list': (call) => {
    const me = signedInClerk(call)
    // DataType 3 asks for a single post by its guid and is refused if that is gone. Other values
    // give a page of the board.
    const posts =
      call.number('DataType') === 3
        ? [findPost(call, (post) => guidOf(post) === call.text('CmdID'))]
        : call.page(useBoard(call.world).posts)
    return many(posts.map((post) => record(call, me, post)))
  },
  '/moru/put/diary/comm': (call) => {
    const me = signedInClerk(call)
    const post = findPost(call, (one) => guidOf(one) === call.text('DiaryGuid'))
    if (call.number('DataType') === 1) {
      call.need('CommentContent')
      post.comments.push({ by: me, text: call.text('CommentContent') })
      return done
    }
    // The same request likes and unlikes: a second call takes the first one back, and the message
    // tells which of the two happened.
    const liked = post.likers.includes(me)
    post.likers = liked ? post.likers.filter((one) => one !== me) : [...post.likers, me]
    return { ...done, StateInfo: liked ? '取消点赞成功' : '点赞成功' }
  },
  '/moru/del/diary': (call) => {
    const post = findPost(call, ({ ID }) => ID === call.number('DiaryID'))
    if (post.author !== signedInClerk(call)) throw new Refusal('只能删除自己发布的民情', 403)
    const { posts } = useBoard(call.world)
    takeOut(posts, post)
    return done
  },
  '/moru/upload/:name': (call) => {
    const { FileName, FileUrl, FileType } = keepFile(call, call.files[0])
    return many([{ FileName, Url: FileUrl, FileExtentionName: FileType }])
  },
  '/moru/post/diary': (call) => {
    const author = signedInClerk(call)
    call.need('NewsContent')
    const board = useBoard(call.world)
    board.posts.unshift({
      ID: ++board.lastId,
      author,
      PostTime: call.world.now(),
      TopicName: call.text('TopicName'),
      DiaryContent: call.text('NewsContent'),
      photos: call.list<{ FileUrl: string }>('ListFile').map(({ FileUrl }) => FileUrl),
      likers: [],
      comments: [],
    })
    return done
  },
}
