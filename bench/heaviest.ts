import { RIVER } from '../sandbox/seed/branches'
import { guid } from '../sandbox/seed/identifiers'

export interface BenchPage {
  name: string
  path: string
  extras?: object
  /** Texts that a page shows once its replies are there: one that has failed or still loads mustn't count as fast. */
  shows: string[]
}

/** The bench's own list, and the pages of the app that are compared with it. */
export function heaviestPages(): BenchPage[] {
  const today = new Date()
  const ApplyTime = new Date(today.getFullYear(), today.getMonth() - 1, 15).toISOString().slice(0, 7)
  return [
    { name: 'list', path: 'list', shows: ['20. '] },
    { name: 'party home', path: 'party/party_index_v2', shows: ['学习冬季农业生产政策', '党费收缴情况公示'] },
    {
      name: 'meeting',
      path: 'kivo/party/shyk/shyk_detail',
      extras: { guid: guid(`meeting ${RIVER} 0`) },
      shows: ['签到二维码', '参会人员15人', '李明辉'],
    },
    {
      name: 'evaluation form',
      path: 'party/party_v2/score/pannel/score_apply_fabu',
      extras: {
        ScoreType: 3,
        EditState: 1,
        LastEvaluate: 87.5,
        UserName: '李明辉',
        ApplyTime,
        CommGuid: guid(`points ${guid('person 1')} ${ApplyTime}`),
      },
      shows: ['87.5分'],
    },
    { name: 'map', path: 'party/location/location_main', shows: ['临江村党群服务中心'] },
  ]
}
