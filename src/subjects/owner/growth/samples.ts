import type { IconName } from '@/components/icons'

// No service tells growth values yet: the pages show these samples.

export const MEMBER = { name: '先锋党员', points: 1280, growth: 340, branchPoints: 5600 }

export const LEVELS = [
  { name: '普通会员', needs: '0-99', colour: '#958d86' },
  { name: '墨如新秀', needs: '100-999', colour: '#24744a' },
  { name: '墨如达人', needs: '1000-4999', colour: '#2a669f' },
  { name: '墨如之星', needs: '5000-19999', colour: '#c98a12' },
  { name: '墨如传奇', needs: '20000以上', colour: '#d33d3c' },
]

export interface Task {
  icon: IconName
  name: string
  /** What the task earns. "+" and the number after it are highlighted. */
  line?: string
  /** Its button, and the toast that a tap shows. */
  link?: [label: string, toast: string]
}

export const HEAD_PHOTO_TASK: Task = { icon: 'camera', name: '头像上传', line: '完成头像上传 +5' }

const DAILY = '+1成长值（每天递增，最高+3）'

export const DAILY_TASKS: Task[] = [
  { icon: 'calendar', name: '签到', line: DAILY, link: ['去签到', '签到'] },
  { icon: 'comment', name: '评论', line: DAILY, link: ['去评论', '评论'] },
  { icon: 'share', name: '分享', line: DAILY, link: ['去分享', '分享'] },
]

const branchTask = (icon: IconName, name: string): Task => ({
  icon,
  name,
  line: '+1支部积分',
  link: ['去完成', name],
})

export const BRANCH_TASKS = [
  branchTask('users', '三会一课'),
  branchTask('party', '组织活动'),
  branchTask('eye', '党务公开'),
  branchTask('document', '文件学习'),
]

export const RECORDS = [
  { OptionName: '签到', Score: 3 },
  { OptionName: '评论', Score: 2 },
  { OptionName: '分享', Score: 1 },
]

export const RECORD_MONTHS = ['2017年05月', '2017年04月']
