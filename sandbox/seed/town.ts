/** The town is a square of eight blocks by eight. Its lengths are pixels at zoom level 17, about a metre each. */
export const BLOCK = 256
export const SIDE = 8 * BLOCK

/** A street runs along the west side of each column of blocks, and along the north side of each row. */
export const COLUMN_STREETS = '西环路 茶山路 文化路 青石大道 解放路 建设路 丰收路 东环路'.split(' ')
export const ROW_STREETS = '北环街 朝阳街 学府街 红旗街 人民街 幸福街 滨江北街 滨江南街'.split(' ')
/** The row that the river takes. */
export const RIVER_ROW = 6

/** One place in each block; a star marks those whose grounds fill it. */
const BLOCKS = `
  云山茶园* 茶叶加工厂 云山村委会 青石客运站 北门加油站 粮食储备库 农机服务站 清河电站
  烈士陵园* 革命纪念馆 朝阳小区* 朝阳超市 镇卫生院 康民药房 供电所 生态果园*
  青石中学* 新华书屋 中心小学* 中心幼儿园 文化站 体育公园* 青年公寓 电商服务站
  敬老院 红旗饭店 邮政支局 青石镇人民政府* 临江村党群服务中心 农村信用社 派出所 农技推广站
  古樟树 青石老街 便民服务中心 文明实践广场* 临江村文化礼堂 农贸市场 青石宾馆 快递驿站
  水文站 幸福家园* 退役军人服务站 滨江公园* 党员志愿服务站 临江茶馆 江景苑* 红军渡口
  - - - - - - - -
  湿地公园* 水产养殖场 南岸卫生室 临江村委会 农家书屋 蔬菜合作社* 乡村民宿 高标准农田*`

export const places = BLOCKS.trim()
  .split(/\s+/)
  .map((name, order) => {
    const [column, row] = [order % 8, Math.floor(order / 8)]
    return {
      name: name.replace('*', ''),
      grounds: name.endsWith('*'),
      address: `青石镇${ROW_STREETS[row]}${column * 12 + 6}号`,
      x: (column + 0.5) * BLOCK,
      y: (row + 0.5) * BLOCK,
    }
  })
  .filter(({ name }) => name !== '-')

/** Where the town lies. */
export const REGION = {
  province: '云江省',
  city: '安澜市',
  district: '清河县',
  adcode: '360821',
  citycode: '0799',
}

export interface District {
  adcode: string
  name: string
  districts: District[]
}

const district = (adcode: number, name: string, ...districts: District[]): District => ({
  adcode: String(adcode),
  name,
  districts,
})

export const COUNTRY = district(
  100000,
  '全国',
  district(
    360000,
    '云江省',
    district(
      360100,
      '云州市',
      district(360102, '东城区'),
      district(360103, '望湖区'),
      district(360121, '长岭县'),
    ),
    district(
      360800,
      '安澜市',
      district(360802, '澜江区'),
      district(360821, '清河县'),
      district(360822, '松溪县'),
    ),
  ),
  district(
    370000,
    '岭川省',
    district(370100, '川阳市', district(370102, '南山区'), district(370124, '平川县')),
  ),
  district(380000, '海屿省'),
)

const GLOBE = 256 * 2 ** 17

export const toPixels = ({ lng, lat }: { lng: number; lat: number }) => ({
  x: (lng / 360 + 0.5) * GLOBE,
  y: ((1 - Math.asinh(Math.tan((lat * Math.PI) / 180)) / Math.PI) / 2) * GLOBE,
})

export const toDegrees = ({ x, y }: { x: number; y: number }) => ({
  lng: (x / GLOBE - 0.5) * 360,
  lat: (Math.atan(Math.sinh(Math.PI * (1 - (2 * y) / GLOBE))) * 180) / Math.PI,
})
