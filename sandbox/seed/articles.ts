import type { World } from '../frame/world'

/** A piece of news: told once, used by every service that has something to read. */
export interface Article {
  title: string
  intro: string
  paragraphs: string[]
  /** Names of pictures; the first is the cover. */
  pictures: string[]
  time: number
}

const places = [
  '青石镇临江村',
  '云山村',
  '清河县城关社区',
  '白鹭镇',
  '松溪乡',
  '双桥街道',
  '枫林镇',
  '沙湾社区',
]

/** Title, introduction and the middle of the text; `#` stands for the place. */
const events: [title: string, intro: string, text: string][] = [
  [
    '#党员志愿者清理河道，三公里岸线换新颜',
    '四十多名党员和群众一起动手，清出漂浮物近两吨。',
    '清晨七点，志愿者分成三组，从上游开始逐段清理。大家有的撑船打捞，有的沿岸捡拾，不到中午就完成了任务。村里随后给每段河道安排了护河员，并在岸边立起公示牌。',
  ],
  [
    '#冬季农技培训班开班，专家把课堂搬到田间',
    '果树修剪、土壤改良、病虫害防治，六堂课都在地头讲。',
    '“剪口要平，枝条要留出透风的空间。”农技站的老师一边示范一边讲解。参加培训的一百二十名村民分批上手练习，遇到问题当场解决，课后还能在群里继续提问。',
  ],
  [
    '#便民服务点延长开放时间，晚上八点也能办事',
    '医保缴费、证明开具、快递代收，下班以后照样办得成。',
    '新的安排实行一个月来，服务点共办理事项三百余件，其中四成在傍晚以后。值班人员由党员轮流担任，行动不便的老人还可以预约上门办理。',
  ],
  [
    '#茶园改造完工，三百亩老茶树迎来新生',
    '修通机耕道，装上滴灌管，春茶预计增产两成。',
    '改造从去年秋天开始，先后修建机耕道四公里、蓄水池六座。合作社负责人介绍，以前浇一遍水要五天，现在半天就够，省下的人工可以用在采摘和制茶上。',
  ],
  [
    '#开通村口至县城的公交线路',
    '每天六个班次，老人看病、学生上学更方便。',
    '首班车早上六点二十分发车，全程四十分钟。通车当天，许多村民带着孩子来坐第一趟车。交通部门表示，将根据客流情况在赶集日增加班次。',
  ],
  [
    '#数字图书角正式开放，扫码就能借书听书',
    '一千二百册图书和五百段有声读物免费使用。',
    '图书角设在党群服务中心一楼，分为少儿、农技、文史三个区域。周末还有志愿者给孩子们讲故事。开放首周，借阅量就超过了三百册次。',
  ],
  [
    '#组织冬季用电用火安全检查',
    '逐户排查线路和取暖设备，当场整改隐患四十一处。',
    '检查人员重点查看了独居老人的家庭和出租房，为二十三户更换了老化的线路，并手把手教大家使用灭火器。村里同时公布了二十四小时求助电话。',
  ],
  [
    '#举行退休党员座谈会，老同志为发展出主意',
    '修路、养老、接待游客，二十多条建议都有了回音。',
    '座谈会上，老党员们你一言我一语，气氛热烈。支部把建议整理成清单，逐条明确了负责人和完成时间，并约定每个季度向大家通报一次进展。',
  ],
  [
    '#屋顶光伏并网发电，集体收入又添一笔',
    '首期装机两百千瓦，每年可增收十二万元。',
    '光伏板装在学校、仓库和村委会的屋顶上，不占一分耕地。经村民代表会议商定，收益将优先用于困难家庭救助和路灯维护。',
  ],
  [
    '#老年食堂开张，一顿热饭十分暖心',
    '七十岁以上老人每餐只需五元，行动不便者送餐到家。',
    '食堂每天提供两荤两素一汤，菜单每周一公布。送餐的志愿者大多是住在附近的党员，他们顺路看看老人身体怎么样，有什么需要帮忙的。',
  ],
  [
    '#开展防汛演练，转移一个村只用二十五分钟',
    '广播、敲锣、入户三路同时通知，无一人遗漏。',
    '演练模拟上游水位快速上涨。接到通知后，网格员按照名册逐户敲门，卡车和小客车在预定地点接应。演练结束后，大家一起查找不足，补充了两处集合点。',
  ],
]

const closing =
  '当地负责人表示，将继续从群众最关心的小事做起，一件一件抓落实，让大家看得见变化、感受得到实惠。'

const HOUR = 3_600_000

/** Article number `order` (from 0) of a column, newest first; `column` keeps two columns from looking alike. */
export function article(world: World, order: number, column = 0): Article {
  const turn = order + column * 3
  const [title, intro, text] = events[turn % events.length] ?? ['', '', '']
  const place = places[(turn + Math.floor(turn / events.length)) % places.length] ?? ''
  const issue = Math.floor(order / (events.length * places.length))
  const picture = (step: number) => `landscape-${((turn * 5 + step * 7) % 12) + 1}.jpg`
  return {
    title: title.replace('#', place) + (issue ? `（续${issue}）` : ''),
    intro,
    paragraphs: [`本报讯　${intro}`, text, closing],
    pictures: [picture(0), picture(1), `room-${(turn % 4) + 1}.jpg`],
    time: world.now() - HOUR / 4 - order * 5 * HOUR - (column % 7) * HOUR,
  }
}

/** The text as the services' editors write it, with sizes of their own. */
export const articleHtml = (paragraphs: string[], pictures: string[] = []) =>
  paragraphs
    .map((text, at) => {
      const picture = pictures[at]
        ? `<p style="text-align:center"><img src="${pictures[at]}" width="900"></p>`
        : ''
      return `<p style="font-size:16px;text-indent:2em">${text}</p>${picture}`
    })
    .join('\n')
