export const politics = ['党员', '团员', '其他']

export const educations = ['小学', '初中', '高中', '大专', '本科', '研究生', '博士']

export const nations = (
  '汉族 彝族 壮族 回族 苗族 白族 瑶族 布依族 藏族 哈尼族 傣族 傈僳族 佤族 拉祜族 水族 纳西族 景颇族 布朗族 普米族 怒族 ' +
  '德昂族 独龙族 基诺族 满族 阿昌族 蒙古族 土族 土家族 高山族 畲族 哈萨克族 东乡族 黎族 朝鲜族 柯尔克孜族 侗族 鄂温克族 珞巴族 ' +
  '门巴族 赫哲族 鄂伦春族 塔塔尔族 维吾尔族 京族 撒拉族 保安族 达斡尔族 俄罗斯族 乌孜别克族 塔吉克族 锡伯族 仡佬族 裕固族 毛难族 ' +
  '羌族 仫佬族'
).split(' ')

const months = Array.from({ length: 12 }, (_, order) => ({ value: order + 1, text: `${order + 1}月` }))

/** First and last month of a season, which may run across the new year. */
export const timeData = [months, months]

export const travelTypes = ['农家乐', '乡村景点', '住宿', '美食', '其他'].map((text, order) => ({
  text,
  value: String(order + 1),
}))
