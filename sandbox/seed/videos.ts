/*
 * Makes up a catalogue of videos and finds them by column or by id. The list is rebuilt on each
 * call, with times counted back from the world's clock, while the ids depend only on the order of
 * the names.
 */
import type { Call } from '../frame/call'
import { timeText } from '../frame/times'
import { pictureUrl } from '../frame/uploads'
import { DAY, HOUR } from '../frame/world'

const GROUP_COLUMN = 329

/**
 * Names are parted by spaces, so each joined piece but the last must end in one, and no name may
 * contain any.
 */
const lessons = (
  '党史第一讲 怎样开好支部党员大会 发展党员的五个阶段 驻村第一书记的一天 党费怎么算、怎么交 ' +
  '一堂田埂上的党课 民主评议党员怎么做 老支书讲村史 网格里的大事小情 主题党日可以这样开展 ' +
  '组织关系转接全流程 茶园里的致富带头人 谈心谈话的方法 村务公开怎样让群众看明白 ' +
  '防汛一线的党员突击队 流动党员如何过组织生活 合作社的账本 冬季蔬菜大棚管理 ' +
  '怎样写好会议记录 身边的榜样：乡村医生 家风故事会 社区议事厅 青年党员说'
).split(' ')
const lectures = '安全生产班组讲堂 电站检修中的党员示范岗 国企党支部标准化建设 劳模讲传承'.split(' ')

/** The classroom and the courseware service know the same videos by the same numbers. Newest first; all play one film. */
const videos = (call: Call) =>
  [...lessons, ...lectures]
    .map((name, order) => {
      // Negative for lessons and 0 upwards for lectures: with 23 lessons, order 23 is lecture 0.
      // It was posted an hour ago, ahead of the newest lesson at three hours.
      const lecture = order - lessons.length
      const time = call.world.now() - (lecture < 0 ? 3 * HOUR + order * 2 * DAY : HOUR + lecture * 5 * DAY)
      const createDate = timeText(time)
      // Ids are given before the sort, so they don't shift with the dates. Even lessons go to
      // classroom column 322 and odd ones to 325.
      return {
        id: 9001 + order,
        name,
        describes: `${name}：用身边的事例讲清道理和做法。`,
        cover: pictureUrl(call, `landscape-${((order * 5) % 12) + 1}.jpg`),
        source: pictureUrl(call, 'lesson.mp4'),
        videoLong: 2,
        clickSize: order ? 86 + ((order * 431) % 4000) : 12_345,
        createDate,
        updateDate: createDate,
        columnId: lecture < 0 ? 288 : 289,
        classroomColumn: lecture >= 0 ? GROUP_COLUMN : order % 2 ? 325 : 322,
      }
    })
    .sort((one, other) => other.createDate.localeCompare(one.createDate))

/** The videos of some columns of either service, such as "322,325". */
export function videosOf(call: Call, columns: string) {
  const wanted = columns.split(',').map(Number)
  // A video matches by either service's number, so “288” and “322,325” both yield all the lessons.
  return videos(call).filter((one) => wanted.includes(one.columnId) || wanted.includes(one.classroomColumn))
}

export const videoById = (call: Call, id = '') => videos(call).find((one) => String(one.id) === id)
