import { Refusal, Sent, type Call, type Routes } from '../frame/call'
import { one } from '../frame/replies'

const UserName = '李明辉'
const CompanyName = '清河县青石镇农业服务中心'

/** For each type of query: the field that is checked besides the card's number, its right value, and the account. */
const accounts: Record<string, [field: string, proof: string, account: object]> = {
  1: ['usernum', '100001', { UserName, PersonAccount: '58420.36', PersonPay: '46736.29', CompanyName }],
  2: [
    'userpwd',
    '900618',
    {
      UserName,
      Deposits: '3862.50',
      InsuranceStatus: '正常参保',
      IsMedicalCare: '否',
      Earning: '12480.00',
      Consume: '8617.50',
      CompanyName,
    },
  ],
  3: [
    'username',
    UserName,
    { UserName, CWHName: '临江村村民委员会', YLJZE: '9640.00', LNB: '820.00', Tsrj: '' },
  ],
  4: [
    'usernum',
    '100001',
    { UserName, TotalGetMonth: 18, InsuredDate: '2014-08-01', TotalPayMonth: 148, IsGetMoneyNow: '否' },
  ],
}

function find(call: Call) {
  const known = accounts[call.text('type')]
  if (!known) throw new Refusal('查询类型有误')
  const [field, proof, account] = known
  const found = /^\w{15,18}$/.test(call.text('usercard')) && call.text(field) === proof
  return found ? one(account) : { StateCode: 200, StateInfo: '未查询到参保信息，请核对后重试' }
}

export const routes: Routes = {
  // This service answers as JSONP, and always with this callback.
  '/query': (call) => new Sent('text/plain; charset=utf-8', `callback(${JSON.stringify(find(call))})`),
}
