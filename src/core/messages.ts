import { NO_NETWORK } from '@/runtime/pages'
import { networkConnected } from '@/runtime/phone'
import type { Answer } from '@/runtime/request'
import { type Coded, succeeded } from './replies'

export { NO_NETWORK }

export const LOADING = '加载中...'
export const NO_DATAS = '暂时没有内容'
/** For what others have deleted meanwhile. */
export const GONE = '内容已不存在，可能已被删除'
export const NO_MORE_DATAS = '没有更多数据了'
export const SYSTEM_ERROR = '服务器异常，正在修复，您可能需要等待片刻'
export const CANNOT_CONNECT = '无法连接到服务器,请检查你的网络或稍后重试'
export const SIGN_IN_FIRST = '登录后查看'
export const SIGN_IN_AGAIN = '登录已失效，请重新登录'
export const NO_RIGHT = '您没有权限查看'
/** For a link that is no web address. */
export const NO_ADDRESS = '无法打开该链接'
/** Stands in for the reason when a service refuses without one. */
export const REFUSED = '操作失败，请稍后重试'
export const NO_ANSWER = '没有收到答复'
/** For a send whose answer is lost. */
export const MAY_HAVE_ARRIVED = `${NO_ANSWER}，操作可能已经生效，请确认后再试`

/** After `saveToPhone`: the browser doesn't tell whether it stores the file, nor where. */
export const HANDED_OVER = '已交给浏览器下载'
/** The same for a picture that stays in sight: browsers inside other apps download nothing. */
export const PICTURE_HANDED_OVER = `${HANDED_OVER}。如相册中没有，请长按图片保存`

/** What a request that got no usable reply shows. */
export const failureText = () => (networkConnected() ? SYSTEM_ERROR : NO_NETWORK)

/** Why an answer brought nothing: the service's own words for a refusal, never those of a success. */
export const reasonOf = (answer: Answer<Coded>) =>
  answer.ok ? (!succeeded(answer.body) && answer.body.StateInfo) || REFUSED : failureText()
