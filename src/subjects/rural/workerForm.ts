/*
 * Sets up the form with which somebody offers their labour: personal data, a portrait and values
 * picked on other pages. Those pages answer through two window events, whose handlers write into
 * the entries that usePublishing returned. The portrait lives outside the entries, in the photo
 * object, and is joined to them in the checks, the record and the restored state. The identity
 * number is left out of what is restored.
 */
import { computed, toRefs } from 'vue'
import { useRestored } from '@/components/restored'
import { isCardNo, isPoneAvailable } from '@/core/checks'
import { html2Escape } from '@/core/texts'
import { REQUEST_TIMEOUT } from '@/runtime/request'
import { useWindow } from '@/runtime/window'
import { useRuralEndpoints } from './endpoints'
import { setInfo, setTypeInfo } from './events'
import { useWorkerPhoto } from './photos'
import { educations, nations, politics } from './pickLists'
import { isPositive, usePublishing } from './publishing'
import { usePublisher } from './viewer'

/** What the pick page lists, by its `openerId`; the trades come from the service. */
export const PICKS = [
  { label: '民族', field: 'nation', texts: nations },
  { label: '政治面貌', field: 'political', texts: politics },
  { label: '文化程度', field: 'education', texts: educations },
  { label: '从事工种', field: 'className', texts: undefined },
] as const

export function useWorkerForm() {
  const win = useWindow()
  const { regionCode, phone } = usePublisher()
  const { photo, choose } = useWorkerPhoto()
  // A trade is a pair, `className` and `classId`. The check looks at `classId`, so a name alone
  // doesn't count as a choice.
  const picked = { nation: '', political: '', education: '', className: '', classId: '' }

  const form = usePublishing({
    fields: { ...picked, name: '', sex: '男', idCard: '', years: '', skills: '', career: '', phone },
    plain: ({ name, idCard, skills, career }) => ({
      姓名: name,
      身份证号: idCard,
      技能特长: skills,
      工作经历: career,
    }),
    // The two limits on the name measure different texts: at least 2 characters as typed, at most
    // 10 once escaped, which is the form sent as `workName`. A character that escaping lengthens
    // therefore uses up more of the 10.
    checks: (one) => [
      [!one.name, '姓名不能为空'],
      [one.name.length < 2 || html2Escape(one.name).length > 10, '姓名长度不符合要求'],
      [!one.nation, '请选择民族'],
      [!isCardNo(one.idCard), '身份证信息不合法，请核对'],
      [!one.political, '请选择政治面貌'],
      [!one.education, '请选择文化程度'],
      [!one.classId, '请选择从事工种'],
      [!isPositive(one.years), '请填写正确的从业年限'],
      [!one.skills, '请填写技能特长'],
      [!one.career, '请填写工作简历'],
      [!isPoneAvailable(one.phone), '手机号码有误'],
      [!photo.address, '请上传头像'],
    ],
    pictures: () => photo,
    question: ['确认发布劳务信息？', '发布劳务信息'],
    address: useRuralEndpoints().laborPublishUrl,
    timeout: 3 * REQUEST_TIMEOUT,
    // Some entries fill two fields: the years go out as `workTime` and `workingLife`, the trade's
    // name as `className` and `skillType`. Change such a pair together.
    record: (one, userId) => ({
      regionCode,
      regionName: '',
      userId,
      userName: one.name,
      workName: html2Escape(one.name),
      workIdcard: one.idCard,
      goodAt: html2Escape(one.skills),
      workEducation: one.education,
      workPolitical: one.political,
      workSex: one.sex,
      workNation: one.nation,
      classId: one.classId,
      className: one.className,
      themePic: photo.address,
      workTel: one.phone,
      workTime: one.years,
      workId: '',
      workIntro: html2Escape(one.career),
      score: '',
      workAddress: '',
      ext: '',
      otherInfo: '',
      theOpinion: '',
      skillType: one.className,
      skillCertificate: '',
      technicalLevelCertificate: '',
      technicalLevelProve: '',
      technicalLevelProveNumber: '',
      skillCertificateNumber: '',
      audit: '10',
      villageCommittee: '',
      villagerGroup: '',
      workingLife: one.years,
    }),
    success: '发布成功',
    failure: '发布失败， 请稍后重试',
  })

  const { entries } = form
  // Not the identity number.
  const { idCard: _, ...others } = toRefs(entries)
  // Makes one text of the portrait for useRestored. Setting it fills `shown` as well as `address`,
  // so the picture appears and the check for a portrait passes. The photo object is changed in
  // place because the checks, the record and the caller all hold that same object.
  const portrait = computed({
    get: () => photo.address,
    set: (address) => Object.assign(photo, { shown: address, address }),
  })
  useRestored('labour', { ...others, portrait })

  // `openerId` is an index into PICKS: 2 stands for `education`. Reordering PICKS would put
  // answers into the wrong entry unless the ids of the openers change too.
  win.on(setInfo, ({ openerId, dataInfo }) => {
    const pick = PICKS[openerId]
    // The trade at index 3 has no texts and is skipped here, as is an index outside the list.
    if (pick?.texts) form.entries[pick.field] = dataInfo
  })
  // Name and id are set together, so that the record can't pair one trade's name with another's
  // id.
  win.on(setTypeInfo, ({ infoName, infoCatId }) =>
    Object.assign(form.entries, { className: infoName, classId: infoCatId }),
  )

  return { ...form, photo, choosePhoto: choose }
}
