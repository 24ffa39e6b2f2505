/*
 * Answers the FAQ list from a fixed table of question and answer pairs, paged by the fields `page`
 * and `rows`. The pictures embedded in the answers go through `readPicture`.
 */
import { readPicture } from '../files/pictures'
import type { Routes } from '../frame/call'
import { done } from '../frame/replies'

const questions = [
  ['忘记密码怎么办？', '在登录页点击“忘记密码”，输入手机号并获取验证码，即可重新设置密码。'],
  ['为什么提示“党员信息未入库”？', '您的资料还没有录入所在支部，请联系支部书记补录后再登录。'],
  ['如何参加会议签到？', '打开“扫一扫”，对准会场的签到二维码即可。<br><img src="/webeditor/poster-3.jpg">'],
  ['党费可以补缴吗？', '可以。进入“党费收缴”，选择需要补缴的月份后提交。'],
  ['如何更换手机号？', '在“我”进入个人中心，点击手机号，验证当前手机后输入新的号码。'],
  ['字体太小看不清？', '在系统设置或文章右上角的菜单中选择“字体设置”。'],
]

export const routes: Routes = {
  'v1/getfaqlist': (call) => {
    // Ids are positions counted from 1, so inserting a pair shifts the ids after it.
    const DataEntity = questions.map(([faqTitle, text], at) => ({
      faqId: at + 1,
      faqTitle,
      faqContent: `<p>${text}</p>`,
    }))
    return { ...done, DataEntity: call.page(DataEntity, call.number('page', 1), call.number('rows', 10)) }
  },
  'webeditor/:name': ({ params }) => readPicture(params.name),
}
