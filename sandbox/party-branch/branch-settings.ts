/*
 * Shows a branch's profile and lets its administrator change the short name, contacts,
 * introduction, secretary and dues collector. The editable profile sits in a map per world that
 * fills on first access, while offices are flags on the members themselves and are looked up when
 * needed. Each edit passes through namedBranch before it changes anything.
 */
import { Refusal, type Call, type Routes } from '../frame/call'
import { done, many, one } from '../frame/replies'
import { signedInAdministrator, signedInMember } from '../frame/rights'
import { settings as deployment } from '../frame/settings'
import { pictureUrl } from '../frame/uploads'
import { seed } from '../frame/world'
import { GROUP, SCHOOL, type Branch } from '../seed/branches'
import { useAccounts } from '../seed/dues'
import { GROUP_PROFILE } from '../seed/group-company'
import { membersOf } from '../seed/people'
import { managed } from './member-edits'
import { askedOrganisation } from './organisations'

/**
 * Codes follow the position, from 631 for the first name to 636 for the sixth. Reordering the
 * names would change the meaning of the codes that firstSettings assigns and settings already
 * hold.
 */
const TYPES = [
  '农村党支部',
  '社区党支部',
  '机关党支部',
  '事业单位党支部',
  '国有企业党支部',
  '非公有制企业党支部',
].map((ClassName, at) => ({ ClassCode: String(631 + at), ClassName }))

const introduction = (name: string) =>
  `<p>${name}成立于1986年，下设三个党小组。近年来，支部坚持党建引领，认真落实“三会一课”和主题党日制度，组织党员设岗定责、结对帮扶，先后被评为县级“先进基层党组织”和“五星党支部”。</p>` +
  '<p>每月5日是支部的固定活动日，欢迎党员群众到党群服务中心参加活动、反映意见。</p>'

/**
 * Builds the profile a branch starts with. The group gets code 635 and the school 634, the fifth
 * and fourth entries of TYPES; other branches get 631.
 */
function firstSettings(call: Call, { OrganizID, OrganizCode, OrganizShortName }: Branch) {
  const file = (name: string, FileName = name) => ({
    FileID: name,
    FileName,
    FileUrl: pictureUrl(call, name),
    FileType: name.split('.')[1],
    RelativeUrl: `/pictures/${name}`,
  })
  // A branch without members leaves contact undefined, and with it both contact fields.
  const [contact] = membersOf(call.world, OrganizID)
  // GROUP_PROFILE is spread after the default fields so that its values replace theirs; for other
  // branches the spread adds nothing. The file list comes later still and is the same for all.
  return {
    OrganizTypeCode: OrganizID === GROUP ? '635' : OrganizID === SCHOOL ? '634' : '631',
    Contacts: contact?.name,
    ContactsNumber: contact?.mobile,
    NewsTitle: '支部简介',
    NewsContent: introduction(OrganizShortName),
    ...(OrganizCode === deployment.PERMISSION_ORG_CODE && GROUP_PROFILE),
    FileEntityList: [file('landscape-3.jpg'), file('study-plan.pdf', '年度学习计划.pdf'), file('room-1.jpg')],
  }
}

const useSettings = seed(() => new Map<number, ReturnType<typeof firstSettings>>())

/**
 * Returns the stored object itself, so routes that assign to its fields need no separate save. The
 * introduction is written once, on first access, and a later change of the short name does not
 * reach it.
 */
function settingsOf(call: Call, branch: Branch) {
  const all = useSettings(call.world)
  const settings = all.get(branch.OrganizID) ?? firstSettings(call, branch)
  all.set(branch.OrganizID, settings)
  return settings
}

/** The calling administrator's branch, which the call must name. */
function namedBranch(call: Call, field = 'OrgCode') {
  const { branch } = signedInAdministrator(call).member
  if (call.text(field) !== branch.OrganizCode) throw new Refusal('无权访问其他支部的数据', 403)
  return branch
}

const holdersOf = (call: Call, { OrganizID }: Branch, post: 'secretary' | 'collector' | 'administrator') =>
  membersOf(call.world, OrganizID).filter(({ member }) => member[post])

/**
 * The collection account must be unbound before the post changes hands, because the account names
 * as its holder the collector who bound it.
 */
function setCollector(call: Call, collects: boolean) {
  const branch = namedBranch(call, 'OrganizCode')
  if (useAccounts(call.world).collection.has(branch.OrganizID)) throw new Refusal('请先解绑归集卡')
  // Looked up before any flag changes, as the new holder would otherwise be found too.
  const [former] = holdersOf(call, branch, 'collector')
  const { member } = managed(call, 'PartyMemberGUID')
  // The flag is cleared before it is set: if the former collector is named again, the next line
  // gives it back.
  if (former && collects) former.member.collector = false
  member.collector = collects
  return done
}

export const routes: Routes = {
  '/moru/v1/get/organiz/news/id': (call) => {
    const branch = askedOrganisation(call)
    const settings = settingsOf(call, branch)
    const [secretary] = holdersOf(call, branch, 'secretary')
    const [collector] = holdersOf(call, branch, 'collector')
    // The settings are spread last, so a stored field wins over one of the same name above it.
    return one({
      OrgCode: branch.OrganizCode,
      OrgName: branch.OrganizName,
      OrgShortName: branch.OrganizShortName,
      OrganizTypeName: TYPES.find(({ ClassCode }) => ClassCode === settings.OrganizTypeCode)?.ClassName,
      Secretary: secretary?.name ?? '',
      SecretaryGuid: secretary?.guid ?? '',
      AdminList: holdersOf(call, branch, 'administrator').map(({ name }) => ({ OrganizAdmin: name })),
      Tollkeeper: collector?.name ?? '',
      TollkeeperGuid: collector?.guid ?? '',
      ...settings,
    })
  },
  '/moru/v1/get/organiz/typecode/list': (call) => {
    signedInMember(call)
    return many(TYPES)
  },
  '/moru/v1/put/organiz/news/shortname/edite': (call) => {
    call.need('OrgShortName')
    namedBranch(call).OrganizShortName = call.text('OrgShortName')
    return done
  },
  '/moru/v1/put/organiz/news/contactsortype/edite': (call) => {
    const settings = settingsOf(call, namedBranch(call))
    // An empty text keeps the stored value, so a call can change one field alone but cannot clear
    // any of them.
    for (const field of ['OrganizTypeCode', 'Contacts', 'ContactsNumber'] as const)
      if (call.text(field)) settings[field] = call.text(field)
    return done
  },
  '/moru/v1/put/organiz/news/newsdesc/edite': (call) => {
    const settings = settingsOf(call, namedBranch(call))
    settings.NewsContent = call.text('NewsContent')
    // Replaces the whole list, so the call has to send the files to be kept as well as the new
    // ones.
    settings.FileEntityList = call.list('FileEntityList')
    return done
  },
  '/moru/v1/put/organiz/news/secretary/edite': (call) => {
    const [former] = holdersOf(call, namedBranch(call), 'secretary')
    const { member } = managed(call, 'SecretaryGuid')
    // If the former secretary administered the branch, the new one does.
    const administrator = member.administrator || !!former?.member.administrator
    // Runs after administrator has been worked out, which would otherwise read the cleared flag,
    // and before the new secretary is set, so that naming the same person again restores the
    // office.
    if (former) Object.assign(former.member, { secretary: false, administrator: false, post: '党员' })
    Object.assign(member, { secretary: true, administrator, post: '支部书记' })
    return done
  },
  '/moru/v1/put/membership/dues/collection': (call) => setCollector(call, call.number('DataTypeID') === 0),
  '/moru/v1/put/membership/dues/collection/edite': (call) => setCollector(call, true),
}
