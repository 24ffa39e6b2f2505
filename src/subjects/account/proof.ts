import { reasonOf } from '@/core/messages'
import { type StateReply, succeeded } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import type { Answer } from '@/runtime/request'
import { cache } from '@/runtime/stores'
import { useWindow } from '@/runtime/window'
import type { CodeOperation } from './constants'
import { currentPassword, currentPhone } from './credential'
import { useAccountEndpoints } from './endpoints'

const CODE_LIFETIME = 10 * 60_000

/** The texts of the dialogs, which differ by purpose. */
export interface ProofTexts {
  /** Over the field for the password. */
  password: string
  /** Title of the question whether to send a code. */
  phone: string
  /** Over the field for the code. */
  code: string
}

interface CodeUse {
  Token: string | undefined
  OperationType: CodeOperation
  /** The cache key for the time at which the last code was sent; the phone that got it follows. */
  sentKey: string
}

/** Has the user centre check a code from an SMS; shows why it is refused. */
export function useCodeCheck() {
  const win = useWindow()
  const { getWrapped } = useRequests()
  const { VALIDATE_VALUDATE_CODE } = useAccountEndpoints()

  return async function checkCode(Mobile: string, ValidateCode: string) {
    const { USER_CENTER_TOKEN } = settings().tokens
    win.wait()
    const answer = await getWrapped(VALIDATE_VALUDATE_CODE, {
      Token: USER_CENTER_TOKEN,
      Mobile,
      ValidateCode,
    })
    win.doneWaiting()
    const problem = problemOf(answer)
    win.toast(problem === '手机号或者验证码不能为空' ? '请输入短信验证码' : problem)
    return !problem
  }
}

/** Checks by password or code that the account is the user's. Answers with the password, empty after a code. */
export function useAccountProof({ Token, OperationType, sentKey }: CodeUse) {
  const win = useWindow()
  const { getWrapped } = useRequests({ again: false })
  const { GET_VRECODE_URL } = useAccountEndpoints()
  const checkCode = useCodeCheck()

  return async function prove(texts: ProofTexts): Promise<{ password: string } | undefined> {
    const password = await win.whileOpen(currentPassword())
    const proved = password ? await enter(password, texts.password) : await receiveCode(texts)
    return proved ? { password } : undefined
  }

  async function enter(password: string, text: string) {
    const entered = await win.prompt(text, '温馨提示', '请输入登录密码', 'password')
    if (entered === undefined) return false
    if (entered !== password) win.toast('你输入的密码不正确！')
    return entered === password
  }

  async function receiveCode(texts: ProofTexts) {
    if (!(await win.confirm('确定要获取验证码吗？', texts.phone, '获取验证码'))) return false
    const mobile = await win.whileOpen(currentPhone())
    if (!(await sendCode(mobile))) return false
    const code = await win.prompt(texts.code, '温馨提示', '请输入短信验证码', 'tel')
    if (code === '') win.toast('请输入短信验证码！')
    return !!code && checkCode(mobile, code)
  }

  /** Sends no new code while the last one is valid. */
  async function sendCode(Mobile: string) {
    const key = `${sentKey}_${Mobile}`
    const sent = cache.get<number>(key)
    // A time in the future means that the clock was set back: it is ignored.
    if (sent && sent <= Date.now() && Date.now() - sent <= CODE_LIFETIME) {
      win.toast('短信验证码获取成功')
      return true
    }
    win.wait('正在获取短信验证码...')
    const problem = problemOf(await getWrapped(GET_VRECODE_URL, { Token, Mobile, OperationType }))
    win.doneWaiting()
    win.toast(problem || '短信验证码获取成功')
    if (problem) return false
    cache.set(key, Date.now())
    return true
  }
}

const problemOf = (answer: Answer<StateReply>) =>
  answer.ok && succeeded(answer.body) ? '' : reasonOf(answer)
