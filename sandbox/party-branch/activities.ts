/*
 * Serves branch activities from publishing through sign-up to comments and review, all on the one
 * activity list kept in the call's world. Handlers identify the caller, look the activity up
 * through find and change the stored object directly, so the next read shows the change. The
 * functions record and discussion turn stored objects into replies, with several flags worked out
 * for the person asking.
 */
import { posterUrl } from '../files/templates'
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, flag, many, one, paged } from '../frame/replies'
import { ownBranch, signedIn, signedInAdministrator, signedInMember } from '../frame/rights'
import { found } from '../frame/rows'
import { timeIn } from '../frame/times'
import { pictureUrl } from '../frame/uploads'
import { CATEGORIES, kindGuid, useActivities, type Activity } from '../seed/activities'
import type { Person } from '../seed/people'
import { newPost, postFields, removePost, type Post } from '../seed/posts'

/**
 * The guid is read from ActivityGuid unless another field is named, as the sample route does with
 * Guid. The message is what found is given for the case of no match.
 */
function find(call: Call, field = 'ActivityGuid') {
  return found(
    useActivities(call.world).find(({ guid }) => guid === call.text(field)),
    '活动不存在或已删除',
  )
}

/**
 * Compares branch objects by identity. A person without a member record yields undefined, which
 * can only equal the branch of an activity that has none.
 */
const sameBranch = ({ branch }: Activity, person: Person) => branch === person.member?.branch
const mayJoin = (activity: Activity, person: Person) =>
  !activity.ownBranchOnly || sameBranch(activity, person)
const hasJoined = ({ signUps }: Activity, who: Person) => signUps.some(({ person }) => person === who)

/**
 * Later entries win on a name clash, so venue overrides postFields and the named fields override
 * both. UserCanSign covers the branch limit alone; a stopped, ended or full activity is refused
 * only by the sign-up route.
 */
const record = (call: Call, activity: Activity, reader: Person) => ({
  ...postFields(call, activity),
  ...activity.venue,
  PublishUserName: activity.author.name,
  ActivityTitle: activity.title,
  ActivityDesc: activity.text,
  ActivityThemUrl: posterUrl(call, activity.poster),
  CategoryGuid: kindGuid(activity.kind),
  CategoryName: activity.kind,
  StartTime: activity.start,
  EndTime: activity.end,
  systemTime: call.world.now(),
  ActivityPlace: activity.place,
  Latitude: activity.lat,
  Longitude: activity.lng,
  PeopleNumber: activity.most,
  SignUpUsers: activity.signUps.length,
  IsEntered: flag(hasJoined(activity, reader)),
  IsSignEnd: flag(activity.stopped),
  IsPublisher: flag(activity.author === reader),
  UserCanSign: flag(mayJoin(activity, reader)),
  IsWantgo: flag(activity.wanted.has(reader)),
  WantgoCount: activity.wanted.size,
  IsLikes: flag(activity.liked.has(reader)),
  ActivityLikes: activity.liked.size,
  ShareHtmlUrl: `https://share.example/activity/${activity.guid}`,
  IsExample: flag(!!activity.example),
  ContentUrl: encodeURIComponent(`${call.base}/party-branch/moru/v1/get/activity/sample`),
})

/**
 * IsPublisher refers to the author of this comment, not to the author of the activity.
 */
const discussion = (call: Call, post: Post) => ({
  ...postFields(call, post),
  UserName: post.author.name,
  OrgName: post.branch?.OrganizShortName,
  AddTime: post.time,
  DiscussDesc: post.text,
  IsPublisher: flag(post.author === signedIn(call)),
})

/**
 * Serves both the discuss and the recommen route. Putting the new comment in front gives the list
 * route its newest-first order.
 */
function comment(call: Call) {
  find(call).comments.unshift(newPost(call, signedIn(call), 'DiscussDesc'))
  return done
}

/**
 * The numbers become picture names such as poster-1.jpg. A category without numbers is still
 * listed, with no templates.
 */
const TEMPLATES = { 节日主题: [], 党建主题: [1, 2, 3, 4, 5], 志愿公益: [6, 7, 8] }

export const routes: Routes = {
  '/moru/v1/get/activity/list': (call) => {
    const me = signedInMember(call)
    // An empty CategoryGuid matches every kind, and DataType 0 lifts the branch limit; any other
    // DataType keeps only activities of the caller's own branch.
    const rows = useActivities(call.world).filter(
      (activity) =>
        flag(!!activity.venue) === call.number('IsPublic') &&
        ['', kindGuid(activity.kind)].includes(call.text('CategoryGuid')) &&
        (call.number('DataType') === 0 || sameBranch(activity, me)),
    )
    return paged(call, rows, (row) => record(call, row, me))
  },
  '/moru/v1/get/activity/detail/guid': (call) => one(record(call, find(call), signedIn(call))),
  '/moru/v1/get/activity/sample': (call) => {
    const { title, text } = find(call, 'Guid')
    return one({ NewsTitle: title, NewsContent: text })
  },
  '/moru/v1/get/activitycategory/list': (call) => {
    signedIn(call)
    const entry = (CategoryName: string) => ({ Guid: kindGuid(CategoryName), CategoryName })
    return many(
      Object.entries(CATEGORIES).map(([name, kinds]) => ({
        ...entry(name),
        CategorySonList: kinds.map(entry),
      })),
    )
  },
  '/moru/v1/get/activity/template/list': (call) => {
    signedIn(call)
    return many(
      Object.entries(TEMPLATES).map(([CategoryName, numbers]) => ({
        CategoryName,
        templateEntity: numbers.map((number) => ({
          TemplateUrl: pictureUrl(call, `poster-${number}.jpg`),
          RelativeUrl: `/pictures/poster-${number}.jpg`,
        })),
      })),
    )
  },
  '/moru/v1/post/activity/publish': (call) => {
    const author = signedInAdministrator(call)
    call.need('ActivityTitle', 'StartTime', 'EndTime', 'ActivityPlace')
    // Guids are recomputed from the kind names and compared with the one sent. Only the kinds
    // under the categories are searched, not the category headings.
    const kind = Object.values(CATEGORIES)
      .flat()
      .find((name) => kindGuid(name) === call.text('CategoryGuid'))
    if (!kind) throw new Refusal('活动类型不存在')
    // The poster is stored without its path, so a sent address ending in /pictures/poster-3.jpg is
    // kept as poster-3.jpg, and posterUrl builds the address again when the activity is read. An
    // IsLimitSign of 1 is what turns on the branch limit.
    useActivities(call.world).unshift({
      ...newPost(call, author, 'ActivityDesc'),
      title: call.text('ActivityTitle'),
      kind,
      poster: call.text('ActivityThemUrl').replace(/.*\/pictures\//, ''),
      start: timeIn(call.text('StartTime')),
      end: timeIn(call.text('EndTime')),
      place: call.text('ActivityPlace'),
      lat: call.text('Latitude'),
      lng: call.text('Longitude'),
      most: call.number('PeopleNumber'),
      ownBranchOnly: call.number('IsLimitSign') === 1,
      stopped: false,
      signUps: [],
      wanted: new Set(),
      liked: new Set(),
      comments: [],
    })
    return done
  },
  '/moru/v1/delete/activity/guid': (call) => {
    removePost(useActivities(call.world), find(call), signedInAdministrator(call))
    return done
  },

  '/moru/v1/get/activity/signup/list': (call) => {
    signedIn(call)
    const { signUps } = find(call)
    const rows = call.page(signUps).map(({ person, time }) => ({
      UserName: person.name,
      HeadPhotoUrl: pictureUrl(call, person.headPhoto),
      AddTime: time,
    }))
    // The total is that of the whole list, while rows hold just the requested page.
    return many(rows, signUps.length)
  },
  '/moru/v1/post/activity/signup': (call) => {
    const [person, activity, time] = [signedInMember(call), find(call), call.world.now()]
    // The order of the checks decides which refusal is given: a person already on the list is told
    // so even after sign-up has ended.
    if (hasJoined(activity, person)) throw new Refusal('您已报名')
    // Sign-up stays open until the activity's end, not its start, and is closed from the end time
    // itself onwards.
    if (activity.stopped || activity.end <= time) throw new Refusal('报名已结束')
    if (!mayJoin(activity, person)) throw new Refusal('该活动限本支部党员报名', 403)
    // With a limit of 20, the twentieth person still gets in and the twenty-first is refused.
    if (activity.signUps.length >= activity.most) throw new Refusal('报名人数已满')
    activity.signUps.unshift({ person, time })
    return done
  },
  '/moru/v1/activity/signend/guid': (call) => {
    const activity = find(call)
    if (activity.author !== signedIn(call)) throw new Refusal('只有发布人可以终止报名', 403)
    // No route here sets this back to false, so ending sign-up is final.
    activity.stopped = true
    return done
  },
  '/moru/v1/post/activity/wantgo': (call) => {
    const [me, { wanted }] = [signedIn(call), find(call)]
    // A second mark is refused, whereas a second like below takes the first one back.
    if (wanted.has(me)) throw new Refusal('您已标记想去')
    wanted.add(me)
    return done
  },
  '/moru/v1/post/activity/likes': (call) => {
    const [me, { liked }] = [signedIn(call), find(call)]
    // Set.delete returns true only if the entry was there, so the same call adds a like and, when
    // repeated, removes it.
    if (!liked.delete(me)) liked.add(me)
    return done
  },

  '/moru/v1/get/activity/discuss/list': (call) => {
    const { review, comments } = find(call)
    // DiscType 1 asks for the administrator's review, given as a list of one or none; any other
    // value lists the comments.
    const posts = call.number('DiscType') !== 1 ? comments : review ? [review] : []
    return many(call.page(posts).map((post) => discussion(call, post)))
  },
  '/moru/v1/post/activity/discuss': comment,
  '/moru/v1/post/activity/recommen': comment,
  '/moru/v1/post/activity/review': (call) => {
    const [me, activity] = [signedInAdministrator(call), find(call)]
    // An activity without a branch is checked under the id 0.
    ownBranch(me, activity.branch?.OrganizID ?? 0)
    // An activity holds a single review, so a new one replaces the former.
    activity.review = newPost(call, me, 'DiscussDesc')
    return done
  },
  '/moru/v1/delete/activity/discuss/Guid': (call) => {
    // The call names the comment but not its activity, so the activities are searched in turn
    // until one holds the guid. Reviews are not part of this search.
    for (const activity of useActivities(call.world)) {
      const post = activity.comments.find(({ guid }) => guid === call.text('DiscussGuid'))
      if (!post) continue
      removePost(activity.comments, post, signedIn(call), activity)
      return done
    }
    throw new Refusal('点评不存在或已删除', 404)
  },
}
