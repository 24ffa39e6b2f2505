import type { Routes } from '../frame/call'
import { many } from '../frame/replies'
import { signedInMember } from '../frame/rights'
import { pictureUrl } from '../frame/uploads'
import { DAY } from '../frame/world'
import { guid } from '../seed/identifiers'

export const routes: Routes = {
  '/moru/v1/get/activity/list': (call) => {
    const { member } = signedInMember(call)
    const systemTime = call.world.now()
    const rows = ['清河植绿志愿行动', '冬至送温暖', '青年读书会'].map((ActivityTitle, order) => ({
      Guid: guid(`activity ${member.branch.OrganizID} ${order}`),
      ActivityTitle,
      CategoryName: order === 2 ? '学习交流' : '志愿服务',
      ActivityThemUrl: pictureUrl(call, `landscape-${order * 3 + 1}.jpg`),
      HeadPhotoUrl: pictureUrl(call, 'portrait-1.jpg'),
      PublishUserName: '王秀兰',
      OrganizName: member.branch.OrganizName,
      StartTime: systemTime + (1 - order * 8) * DAY,
      EndTime: systemTime + (3 - order * 8) * DAY,
      systemTime,
      ActivityLikes: 12,
      ContentUrl: '',
      IsExample: 0,
    }))
    return many(call.page(rows), rows.length)
  },
}
