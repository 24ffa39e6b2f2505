/*
 * Serves the news columns of the app's own back end. The list comes from siteNews, and
 * siteNewsDetail picks one row from that same list and adds the body, so the two agree on title
 * and ids. A code in sites gives a row for each outside site, and a code in columns gives fourteen
 * rows with its own headlines first. An unknown code gives an empty list and therefore no detail.
 */
import type { Call } from '../frame/call'
import { flag } from '../frame/replies'
import { minuteText } from '../frame/times'
import { article, articleHtml } from './articles'
import { guid } from './identifiers'

/** The columns of the app's own back end with their newest headlines; general news follows them. */
const columns: Record<string, string> = {
  rcsl: '“清河夜话”第十二期：返乡青年聊聊创业路上的坎|博士服务团走进茶园，现场解答种植难题|工匠沙龙开讲，老师傅带来三十年的手艺经|园区青年工程师分享会：把论文写在车间里',
  zcyz: '清河县发布紧缺人才目录，86个岗位虚位以待|“才聚云江”校园行启动，首站走进云江大学|柔性引才结硕果，12名专家成为“周末工程师”|人才公寓二期交付，拎包即可入住',
  rcjh: '“清河英才”计划开始申报，最高资助五十万元|乡村振兴人才培养三年行动方案公布|青年科技人才托举项目入选名单公示|高技能人才津贴申领指南|农村致富带头人培训计划发布',
  zpgg: '清河县事业单位公开招聘工作人员公告|清河工业园冬季专场招聘会下周举行|县人民医院招聘医护人员32名|青石镇招聘社区专职工作者|云山食品园招聘质检员和设备技术员',
  zczd: '小微企业税费优惠政策问答|高标准农田建设补助办法解读',
  zsyz: '清河县重点招商项目推介|绿色食品产业园签约八个新项目',
  scpi: '农村电商创业培训班开始报名|创业担保贷款申请实务讲座',
  ggfw: '县政务服务中心推出周末延时服务|城乡公交新增三条线路',
  tzfwbt: '同心服务站在八个乡镇挂牌|统一战线助力乡村振兴座谈会召开',
  xjrs: '新阶层人士联谊会开展助学活动|网络作家走进古村采风',
  mzzj: '民族团结进步宣传月启动|少数民族特色村寨迎来丰收节',
  fgjj: '民营企业家早餐会解决难题二十件|商会组织会员企业对接订单',
  dpgz: '民主党派专家下乡义诊|参政议政调研聚焦养老服务',
  gtld: '职工技能大赛决出十名能手|户外劳动者驿站新增六处',
  fnlh: '巾帼创业集市周末开市|“最美家庭”评选结果揭晓',
  qnfc: '青年突击队奋战在项目一线|返乡大学生开办假期课堂',
  ggzy: '园区标准厂房招租公告|共享实验室向企业开放预约',
  qyfw: '企业开办“一窗通办”半天办结|惠企政策兑现窗口启用',
  yqcp: '云山脐橙汁获绿色食品认证|枫林竹制家具走向海外',
  jrfw: '“园区贷”放款突破三亿元|银企对接会为小微企业解渴',
  news_1017: '惠农补贴政策一览',
  news_1018: '清河县投资指南',
  news_1019: '创业培训年度安排',
  news_1020: '便民服务事项清单',
}
const LENGTH = 14

const headlines = (code: string) => columns[code]?.split('|') ?? []

/** Columns whose items are outside sites. */
const sites: Record<string, string[]> = {
  rmwz: ['云江人才网', '清河招聘', '青年就业港', '工匠之家', '大学生村官', '返乡创业'],
  yqzp: ['清河工业园', '青石物流园', '云山食品园', '枫林科创园'],
  zhshkm: ['智慧社区', '智慧停车'],
  arzs: ['<font color="#D33D3C">AR展厅</font>'],
  zxzt: ['网上展厅'],
}

function item(call: Call, code: string, order: number) {
  // Numbers follow the order of the keys, columns before sites: zpgg is 3, so its ClassId is 1003
  // and its third row has Id 4002. A column put in between changes both for the ones after it.
  const column = Object.keys({ ...columns, ...sites }).indexOf(code)
  const { title, intro, pictures, time } = article(call.world, order, column + 1)
  // Undefined once the headlines run out: zcyz has four, so places 0 to 3 use them and 4 to 13
  // fall back on the article's title and intro.
  const headline = headlines(code)[order]
  const Guid = guid(`site news ${code} ${order}`)
  return {
    Id: (column + 1) * 1000 + order,
    Guid,
    NewsGuid: Guid,
    ClassId: 1000 + column,
    NewsTitle: headline ?? title,
    NewsIntro: headline ? '详情请见正文，欢迎咨询。' : intro,
    // A path on the app's web server.
    ThemePic: order % 3 === 2 || code === 'zpgg' ? '' : `uploads/news/${pictures[0]}`,
    RegionName: '云江省清河县',
    AddTime: time,
    ContentUrl: `${call.base}/app-api/api/v1/news/detail?code=${code}&order=${order}`,
    LinkUrl: '',
    NewsClicks: 40 + order,
    IsExample: flag(code === 'yqzp' && order === 3),
  }
}

export function siteNews(call: Call, code: string) {
  const names = sites[code]
  if (!names)
    return Array.from({ length: code in columns ? LENGTH : 0 }, (_, order) => item(call, code, order))
  // The name and link must come after the spread, as they replace those from item.
  return names.map((NewsTitle, order) => ({
    ...item(call, code, order),
    NewsTitle,
    LinkUrl: `${call.base}/mobile-site/${code}-${order + 1}`,
  }))
}

const announcement = (headline: string) => [
  `本报讯　${headline}。连日来，有关部门深入乡镇、园区和企业听取意见，逐项细化了工作安排。`,
  '据介绍，相关事项均可在县政务服务中心一个窗口咨询办理，所需材料和办理时限同步向社会公开。',
]

export function siteNewsDetail(call: Call, code: string, order: number) {
  const row = siteNews(call, code)[order]
  if (!row) return undefined
  // For a code in columns this is the number that item uses, because columns is spread first
  // there. With another number, the text and picture would belong to a different article than the
  // row.
  const { paragraphs, pictures } = article(call.world, order, Object.keys(columns).indexOf(code) + 1)
  // The row is spread first, so that AddTime turns from a number into text and a site's LinkUrl is
  // emptied.
  return {
    ...row,
    NewsOrigin: '清河县人才服务中心',
    AddTime: minuteText(row.AddTime),
    NewsContent: articleHtml(headlines(code)[order] ? announcement(row.NewsTitle) : paragraphs, [
      `uploads/news/${pictures[0]}`,
    ]),
    NewsAuthor: '编辑：苏晴',
    LinkUrl: '',
    shareUrl: `${call.base}/mobile-site/${code}-${order + 1}`,
    FileEntityList:
      order % 4 === 1
        ? [{ FileID: 1, FileName: '报名须知.pdf', FileUrl: `uploads/news/study-plan.pdf` }]
        : [],
  }
}
