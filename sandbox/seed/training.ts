/*
 * Seeds two training classes and four plans, dated relative to the world's current time. Classes
 * and plans are joined by classId, and people appear only as phone numbers.
 */
import { DAY, HOUR, seed } from '../frame/world'
import { guid } from './identifiers'

/**
 * This phone is also among PARTICIPANTS, as id 5, so the teacher is a member of the classes too.
 */
const HEAD_TEACHER = '13800000005'
/**
 * Pads the id to eight digits after 138, so 11 ends in 00000011.
 */
const PARTICIPANTS = [1, 5, 6, 7, 11].map((id) => `138${String(id).padStart(8, '0')}`)

export const CLASSES = [
  { Id: 1, Title: '全省基层党务骨干示范培训班', type: '省级示范培训' },
  { Id: 2, Title: '清河县党员冬训班', type: '县级集中轮训' },
].map((row) => ({ ...row, teacher: HEAD_TEACHER, participants: PARTICIPANTS }))

export interface Plan {
  Id: number
  PlanId: string
  classId: number
  Theme: string
  StartTime: number
  EndTime: number
  Address: string
  Period: string
  /** The phones of those who have signed in. */
  signed: string[]
}

const plans: [classId: number, theme: string, days: number, hours: number][] = [
  [2, '冬季农业生产政策解读', -20, 3.5],
  [1, '支部标准化建设', -9, 8],
  [1, '发展党员工作实务', -2, 4],
  [1, '现场教学：走进临江村', 3, 3],
]

/** Oldest first. */
export const usePlans = seed((world) =>
  plans.map(([classId, Theme, days, hours], order): Plan => {
    // Nine o'clock local time on the day that lies so many days from now.
    const StartTime = new Date(world.now() + days * DAY).setHours(9, 0, 0, 0)
    // The slice copies the first three phones, so a later sign-in extends this plan's list and not
    // PARTICIPANTS.
    return {
      Id: order + 1,
      PlanId: guid(`training plan ${order}`),
      classId,
      Theme,
      StartTime,
      EndTime: StartTime + hours * HOUR,
      Address: classId === 1 ? '省委党校第二教学楼' : '清河县党群服务中心',
      Period: String(hours),
      signed: days < 0 ? PARTICIPANTS.slice(0, 3) : [],
    }
  }),
)
