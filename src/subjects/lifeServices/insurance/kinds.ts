/** One of the two entries that a query needs. */
interface Input {
  /** Its field in the request. */
  name: string
  label: string
  placeholder: string
  type?: 'password'
  long?: boolean
  identity?: boolean
}

/** A kind of social insurance: its form, its request and how its account is shown. */
export interface InsuranceKind {
  type: number
  title: string
  note?: string
  heading: string
  inputs: [Input, Input]
  hints?: string[]
  whenEmpty: string
  /** The request's fields after `type`, in the service's order. With `regionid` the form asks for a region. */
  fields: string[]
  headline: { label: string; field: string; unit: string; whenEmpty: string; below?: string }
  /** The labels of the rows, by the account's fields. */
  rows: Record<string, string>
}

const identity: Input = {
  name: 'usercard',
  label: '身份证号',
  placeholder: '请输入您的身份证号',
  long: true,
  identity: true,
}
const personalNumber: Input = {
  name: 'usernum',
  label: '个人编号',
  placeholder: '请输入您的个人编号',
  long: true,
}

export const employeePension: InsuranceKind = {
  type: 1,
  title: '职工养老',
  note: '提示：养老保险个人编号请参保人联系所在单位获取。',
  heading: '职工养老保险查询条件',
  inputs: [identity, personalNumber],
  whenEmpty: '身份证号或个人编号不能为空',
  fields: ['usercard', 'usernum', 'regionid'],
  headline: {
    label: '账户总额',
    field: 'PersonAccount',
    unit: '元',
    whenEmpty: '0',
    below: '截止上年末个人账户总额',
  },
  rows: { UserName: '姓名', PersonPay: '截止上年末个人缴费部分本息', CompanyName: '单位名称' },
}

export const medical: InsuranceKind = {
  type: 2,
  title: '医疗',
  heading: '医疗保险查询条件',
  inputs: [
    { name: 'usercard', label: '社保卡号', placeholder: '请输入您的社会保障卡号', long: true },
    { name: 'userpwd', label: '出生年月', placeholder: '请输入您的出生年月', type: 'password' },
  ],
  hints: ['输入完整的社会保障卡号和出生年月', '如:1988年10月10日,输入881010'],
  whenEmpty: '社保卡号或个人密码不能为空',
  fields: ['regionid', 'usercard', 'userpwd'],
  headline: { label: '账户余额', field: 'Deposits', unit: '元', whenEmpty: '0' },
  rows: {
    UserName: '姓名',
    InsuranceStatus: '参保状态',
    IsMedicalCare: '是否医疗照顾人员',
    Earning: '账户总收入',
    Consume: '账户总支出',
    CompanyName: '单位名称',
  },
}

export const residentPension: InsuranceKind = {
  type: 3,
  title: '居民养老',
  heading: '城乡居民养老保险查询条件',
  inputs: [{ name: 'username', label: '姓名', placeholder: '请输入您的姓名' }, identity],
  whenEmpty: '姓名或身份证号不能为空',
  fields: ['usercard', 'username', 'regionid'],
  headline: { label: '账户总额', field: 'YLJZE', unit: '元', whenEmpty: '' },
  rows: {
    UserName: '姓名',
    CWHName: '村委会',
    YLJZE: '居民养老保险个人账户总额',
    LNB: '老农保个人账户总额',
    Tsrj: '特殊人群类别',
  },
}

export const unemployment: InsuranceKind = {
  type: 4,
  title: '失业',
  note: '提示：失业保险个人编号请参保人联系所在单位获取。',
  heading: '失业保险查询条件',
  inputs: [identity, personalNumber],
  whenEmpty: '身份证号或个人编号不能为空',
  fields: ['usercard', 'usernum'],
  headline: { label: '可享受待遇月数', field: 'TotalGetMonth', unit: '个月', whenEmpty: '0' },
  rows: {
    UserName: '姓名',
    InsuredDate: '参保日期',
    TotalPayMonth: '合计缴费月数',
    IsGetMoneyNow: '是否正在享受失业保险待遇',
  },
}
