/*
 * Seeds the representatives' rooms, each with its entries, letters and developments, and the
 * notices that their applications were approved. ROOMS drives both exports: useRooms reads the “?”
 * marks to tell who has joined, and useRoomNotices skips those who haven't. Both look people up by
 * name, so the names in the tables must match the seeded people exactly.
 */
import { DAY, HOUR, seed } from '../frame/world'
import { guid } from './identifiers'
import { usePeople, type Person } from './people'
import { REGION } from './town'

export interface Entry {
  guid: string
  person: Person
  name: string
  duties: string
  /** Its path on the file server. */
  credential: string
  joined: boolean
}

export interface Letter {
  guid: string
  /** The entry that it is addressed to. */
  to: string
  name: string
  mobile: string
  question: string
  answer: string
  time: number
}

export interface Development {
  guid: string
  title: string
  text: string
  /** Uploaded, or names of the sandbox's pictures. */
  files: { FileUrl: string }[]
  time: number
}

export interface Room {
  guid: string
  creator: Person
  /** The form's own fields, under its names. */
  fields: Record<'RoomName' | 'Province' | 'City' | 'District' | 'Address' | 'Duties' | 'Adcode', string>
  /** From then on it is listed. */
  approved: number
  entries: Entry[]
  /** The newest first, as the developments. */
  letters: Letter[]
  developments: Development[]
}

/** Name, address, and the representatives with the creator first; one with a "?" is waiting to be taken in. */
const ROOMS = [
  ['临江村', '青石镇临江村党群服务中心', '张国强 王秀兰 徐大勇 马春花 ?赵红梅'],
  ['云山村', '青石镇云山村文化礼堂', '刘桂英 冯长河'],
  ['清河电站', '电站路6号职工之家', '罗雅琴 沈志刚'],
  ['青石镇', '青石镇为民路1号', '孙志远'],
  ['城南社区', '滨河路88号', '朱永福'],
  ['茶园片区', '青石镇茶山路12号', '胡晓玲'],
  ['教育系统', '文昌街20号', '邓学文'],
  ['沙湾社区', '沙湾路35号', '林振华'],
  ['双桥村', '双桥村村委会', '董月娥'],
  ['工业园区', '创业大道9号', '彭卫东'],
  ['枫林村', '枫林村便民服务站', '萧文斌'],
  ['澜江新城', '新城大道100号', '曹建军'],
] as const

const LETTERS = [
  ['陈思雨', '村口到小学的路灯坏了三盏，孩子们放学时天已经黑了，希望尽快修好。', ''],
  ['周文博', '建议在文化广场增设几张长椅，方便老人歇脚。', '建议已被采纳，六张长椅将于下月安装。'],
  [
    '高建平',
    '今年的茶叶补贴什么时候发放？需要准备哪些材料？',
    '预计月底到账，带身份证到服务中心核对账号即可。',
  ],
] as const

const DEVELOPMENTS = [
  [
    '代表接待日：听民声 办实事',
    '本月接待日共接待群众十二人次，收集意见建议九条。\n其中五条已当场答复，其余转交有关部门办理。',
  ],
  ['走访慰问独居老人', '代表们分组走访了八位独居老人，送去米油和棉被，并逐户检查了取暖设备。'],
  ['实地查看河道治理进展', '针对群众反映的河道淤积问题，代表们到现场查看了清淤进度，并提出两条改进意见。'],
] as const

export const useRooms = seed((world) => {
  const now = world.now()
  // The assertion covers a missing name, so a misspelt one fails as soon as its fields are read.
  const named = (name: string) => usePeople(world).find((one) => one.name === name)!
  return ROOMS.map(([place, Address, names], order): Room => {
    // The creator must stand first: index 0 supplies the room's creator and duties, and is the one
    // given the county's title instead of the town's.
    const entries = names.split(' ').map((listed, at): Entry => {
      const person = named(listed.replace('?', ''))
      // The “?” was removed only for the lookup. The listed text therefore equals the person's
      // name just for those who have joined.
      return {
        guid: guid(`room entry ${order} ${at}`),
        person,
        name: person.name,
        duties: `${at ? '镇' : '县'}党代表、${person.member?.post}`,
        credential: '/uploads/template/credential.png',
        joined: listed === person.name,
      }
    })
    const { province: Province, city: City } = REGION
    // One room lies in another district, so its district name and code are replaced together; the
    // province and city stay the same.
    const [District, Adcode] = place === '澜江新城' ? ['澜江区', '360802'] : [REGION.district, REGION.adcode]
    // Letters alternate between the first two entries: letters 0 and 2 go to entry 0 and letter 1
    // to entry 1, or to entry 0 where the room has a single representative. Letters lie six days
    // apart and developments nine, counted back from now, so both lists start with the newest.
    // Developments 0 and 1 show room-2 and room-3.
    return {
      guid: guid(`room ${order}`),
      creator: entries[0]!.person,
      fields: {
        RoomName: `${place}党代表工作室`,
        Province,
        City,
        District,
        Address,
        Duties: entries[0]!.duties,
        Adcode,
      },
      approved: now - 90 * DAY,
      entries,
      letters: LETTERS.map(([name, question, answer], at) => ({
        guid: guid(`letter ${order} ${at}`),
        to: (entries[at % 2] ?? entries[0]!).guid,
        name,
        mobile: named(name).mobile,
        question,
        answer,
        time: now - 5 * HOUR - at * 6 * DAY,
      })),
      developments: DEVELOPMENTS.map(([title, text], at) => ({
        guid: guid(`development ${order} ${at}`),
        title,
        text,
        files: [{ FileUrl: at < 2 ? `room-${at + 2}.jpg` : 'landscape-3.jpg' }],
        time: now - 2 * HOUR - at * 9 * DAY,
      })),
    }
  })
})

/** The results of applications, the newest first. A result with a later time isn't shown yet. */
export const useRoomNotices = seed((world) =>
  ROOMS.flatMap(([place, , names], order) =>
    usePeople(world)
      .filter(({ name }) => names.split(' ').includes(name))
      .map((person) => ({
        guid: guid(`room notice ${order} ${person.id}`),
        person,
        message: `您${names.startsWith(person.name) ? '创建' : '入驻'}“${place}党代表工作室”的申请已通过`,
        reason: '材料齐全，同意申请。',
        time: world.now() - 90 * DAY,
      })),
  ),
)
