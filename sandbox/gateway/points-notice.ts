import type { Routes } from '../frame/call'
import { backend } from '../frame/replies'
import { allow, caller } from '../frame/rights'

const NOTICE = {
  Title: '关于做好本月党员积分评定的通知',
  Content:
    '<p>请各位党员于<b>本月28日前</b>完成自评和互评。</p><p>支委会核实后，提交支部党员大会评定并公示。</p>',
}

export const routes: Routes = {
  '/moru/notice/getLastNotice': (call) => {
    allow(call, 'COMMON_TOKEN')
    call.need('orgCode')
    // Only secretaries are reminded, so that the others reach their points without a popup.
    return { ...backend(caller(call)?.member?.secretary ? NOTICE : null), StateInfo: 'ok' }
  },
}
