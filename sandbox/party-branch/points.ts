import { Refusal, type Routes } from '../frame/call'
import { done, one } from '../frame/replies'
import { signedInMember } from '../frame/rights'

export const routes: Routes = {
  '/moru/v1/get/new/integral/month': (call) => {
    signedInMember(call)
    const [year, month] = (call.text('ApplyTime') || new Date(call.world.now()).toISOString()).split('-')
    const scores = { ScoreCount: 87.5, ApplyScore: 60, TaskScore: 20, PlusScore: 8, MinusScore: 0.5 }
    return one({ ApplyTime: `${year}年${month}月`, ScoreType: 0, ...scores })
  },
  '/moru/v1/get/avant/garde/party/member/earn/integral': (call) => {
    signedInMember(call)
    if (!/^task_00[2-7]$/.test(call.text('TaskCode'))) throw new Refusal('任务不存在')
    return done
  },
}
