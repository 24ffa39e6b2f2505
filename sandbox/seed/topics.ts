/*
 * Lists special topics with a picture, an intro and a link to their news. The parent column picks
 * between two sets, whose class numbers start at different values.
 */
import type { Call } from '../frame/call'
import { pictureUrl } from '../frame/uploads'

const topics = [
  [
    '清河治理进行时',
    '从源头到河口，记录一条河重新变清的过程。沿岸七个村的党员组成护河队，每周巡河两次，垃圾不落地，污水不入河，两年来水质稳定提升，白鹭也回来了。',
  ],
  ['冬学夜校', '农闲时节正是学习的好时候。'],
  ['茶乡新事', '一片叶子富了一方百姓。'],
  ['身边的好党员', '平凡岗位上的不平凡。'],
  ['乡村振兴看云江', '产业、人才、文化、生态、组织，五路并进。'],
] as const

const WELFARE = 2282

const welfare = [
  ['暖冬行动', '为山区的老人和孩子送去棉衣、热饭和陪伴。'],
  ['护河志愿者', '每周两次巡河，守护家门口的一江清水。'],
  ['爱心助学', '不让一个孩子因为贫困离开课堂。'],
] as const

/** The special topics; each has a news list of its own. */
export const useTopics = (call: Call, parent?: number) =>
  (parent === WELFARE ? welfare : topics).map(([ClassName, NewsIntro], at) => {
    // Numbers follow the order of the rows, 2301 to 2305 or 2311 to 2313, so inserting a row
    // renumbers those after it.
    const ClassId = (parent === WELFARE ? 2311 : 2301) + at
    const picture = pictureUrl(call, `landscape-${at * 2 + (parent === WELFARE ? 3 : 2)}.jpg`)
    const LinkUrl = `${call.base}/news-site/moru2.0/get/news/topic?format=json&classId=${ClassId}`
    return {
      ClassId,
      ClassName,
      NewsIntro: `<p>${NewsIntro}</p>`,
      ThemePic: picture,
      ThemePicArr: [picture],
      LinkUrl,
    }
  })
