/**
 * Fills the study columns with fixed articles of title, intro and body text. LESSONS and BOOKS are
 * written as short rows that share one body, while JOURNALS is generated. STUDY_TEXTS then maps
 * column numbers to these lists. Several columns hold the very same array, so changing a list in
 * place would show in each of them.
 */
type Told = [title: string, intro: string, text: string]

/**
 * Splits a row at its “|” into title and intro and appends the shared body. The cast hides a wrong
 * count, so a row needs exactly one “|”.
 */
const texts = (text: string, rows: string[]) => rows.map((row) => [...row.split('|'), text] as Told)

export const LESSONS = texts(
  '学习之后，请对照本支部的实际想一想：哪些已经做到，哪些还要改进，下一步从哪件事做起。',
  [
    '“三会一课”多久开一次|支部党员大会、支委会、党小组会和党课，各有各的时间要求。',
    '入党申请书怎么写|写清入党动机、对党的认识和自己的实际表现，不照抄范文。',
    '一图读懂党费交纳标准|按月领取工资的党员，以税后相对固定的收入为计算基数。',
    '组织生活会的四个步骤|会前学习、谈心谈话、开展批评、整改落实，一步都不能少。',
    '预备党员有哪些权利和义务|义务与正式党员相同，但没有表决权、选举权和被选举权。',
    '把群众的小事放在心上|一位老支书的民情日记，记了二十六年。',
    '外出务工，组织关系怎么办|外出六个月以上且地点固定的，应当转移正式组织关系。',
    '怎样做一名合格党员|从按时参加一次会议、认真办好一件实事做起。',
    '支部换届的程序和要点|从请示、酝酿到选举、报批，逐项讲清。',
    '学以致用：三个村的实践|把课堂搬到田间地头，学完就干。',
    '谈心谈话要谈什么|既谈工作也谈思想，既提问题也给办法。',
  ],
)

const BOOKS = texts('全书分为六章，每章附有事例和思考题，适合个人阅读，也适合在党小组会上领读。', [
  '《支部工作一本通》|从会议记录到换届选举，基层党务的常见问题都能查到。',
  '《云江红色故事》|四十个发生在本省的真实故事，配有老照片。',
  '《驻村日记》|一位第一书记在山村的七百个日夜。',
  '《新党员必读》|写给刚刚宣誓的你：权利、义务和第一年的功课。',
  '《乡村治理五十例》|议事会、积分制、红白理事会，看别的村怎么做。',
  '《家书里的初心》|三代人的书信，写的是家事，也是国事。',
  '《群众工作方法谈》|怎样听意见，怎样解疙瘩，怎样把好事办好。',
  '《一条河的变迁》|清河两岸四十年的口述记录。',
  '《田野上的课堂》|农技员写给乡亲们的二十四节气。',
  '《清风故事集》|身边的廉洁故事，篇篇短小好读。',
  '《班组里的先锋》|十二位一线工人的自述。',
])

/**
 * Counts down, so issue 12 comes first and issue 1 last.
 */
const JOURNALS = Array.from({ length: 12 }, (_, at): Told => {
  const title = `《云江党建》第${12 - at}期`
  return [title, '本期关注：基层党组织怎样为群众办实事。', '另有“支部园地”“党务问答”等栏目。']
})

/** The sub-columns of books and of journals. Their numbers follow their parent's. */
export const SHELVES: Record<number, string[]> = {
  2209: ['党务知识', '党史故事', '人物传记', '乡村振兴', '文学艺术'],
  1245: ['党建期刊', '时事期刊', '农业期刊'],
}

/**
 * Numbers the sub-columns from the parent's number plus one: the five under 2209 become 2210 to
 * 2214. The parent must be a key of SHELVES.
 */
const shelf = (parent: number, texts: Told[]) => SHELVES[parent]!.map((_, at) => [parent + at + 1, texts])

/** What the columns of the party school hold in place of news. */
export const STUDY_TEXTS: Record<number, Told[]> = Object.fromEntries([
  ...[2296, 2297, 1927, 2344].map((column) => [column, LESSONS]),
  [2281, BOOKS],
  ...shelf(2209, BOOKS),
  ...shelf(1245, JOURNALS),
])
