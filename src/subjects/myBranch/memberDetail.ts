/*
 * Loads a member for display or editing and saves the edited record. `useMember` fetches and
 * shapes it; `useMemberEdit` shapes it with `workingCopy` and lets the form change that copy in
 * place. On `modify` the record is fetched a second time and merged into the copy before
 * `savedFields` is posted. A new phone arrives through the `onChangeMobile` event, not through the
 * form.
 */
import { watch } from 'vue'
import { type Checks, useAction } from '@/components/action'
import { following } from '@/components/catchUp'
import { useDetail } from '@/components/detail'
import { hasUnsaved, useUnsaved } from '@/components/unsaved'
import { asIdentity, isCardNo } from '@/core/checks'
import { decryptByAES } from '@/core/cipher'
import { isSet } from '@/core/flags'
import { MAY_HAVE_ARRIVED, reasonOf } from '@/core/messages'
import { type StateReply, UNKNOWN_CALLER, codeOf, entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { MemberEntity } from '@/subjects/members/records'
import { FLOATING, NO_INFLOW } from './constants'
import { onChangeMobile, onDelete } from './events'
import { isSelf } from './memberList'
import { PHONE_INPUT } from './windows'

const WRONG_IDENTITY = '身份证有误，请重填！'

/**
 * Leaves four characters readable at either end and keeps the length of both kinds of number: 18
 * characters become 4 + 10 stars + 4, and 15 become 4 + 7 + 4. An empty card stays empty.
 */
export const hideCard = (card: string) =>
  card && card.slice(0, 4) + '*'.repeat(card.length > 16 ? 10 : 7) + card.slice(-4)

/** Why a member's phone and identity number can't be changed, if so: the bank identifies them by both. */
export function bankTie({ Tollkeeper, IsBindTollkeeper, IsBindBankCard }: Partial<MemberEntity>) {
  // The first tie found gives the reason. The empty string at the end means there is none, and
  // callers test for it as false.
  if (isSet(Tollkeeper)) return '该用户已是归集员'
  if (isSet(IsBindTollkeeper)) return '该用户已绑定归集卡'
  if (isSet(IsBindBankCard)) return '该用户已绑定个人卡'
  return ''
}

/** A phone or an identity number may come as a number, and anything as null. */
const text = (value: unknown) => String(value ?? '')

function useQuestion(Guid: string) {
  const { getWrapped } = useRequests({ again: true })
  const { LOGIN_TOKEN: Token } = useServices()
  const { GET_PARTYMEBER_API } = useMemberEndpoints()
  return () => getWrapped(GET_PARTYMEBER_API, { Token, Guid })
}

/**
 * An answer without a `PartyMemberGUID` counts as no member: `useMember` then gives an empty
 * result, and `send` stops before posting. Name and phone are made text here so that `trim` and
 * comparisons work on numbers and nulls too.
 */
function memberIn(reply: StateReply<MemberEntity>): MemberEntity | undefined {
  const member = entityOf(reply)
  if (!member?.PartyMemberGUID) return undefined
  return { ...member, TrueName: text(member.TrueName), Mobile: text(member.Mobile) }
}

/** Loads one member; `shape` turns the record into what the page shows. */
export function useMember<Shown extends object>(guid: string, shape: (member: MemberEntity) => Shown) {
  const getMember = useQuestion(guid)
  return useDetail(async () => {
    const answer = await getMember()
    if (!answer.ok) return answer
    const member = memberIn(answer.body)
    return member ? { item: shape(member) } : {}
  })
}

/**
 * Used on loading and again on the fresh record before saving, so that both have the same shape
 * when merged. The two dates get the names under which `useMemberChoices` writes them.
 * `namesInflow` holds only for a flow member whose branch name is neither empty nor the
 * placeholder `NO_INFLOW`.
 */
function workingCopy(member: MemberEntity) {
  const IDCard = decryptByAES(text(member.IDCard))
  const FloatingOrgName = text(member.FloatingOrgName)
  return {
    ...member,
    IDCard,
    shownCard: hideCard(IDCard),
    BirthDate: member.BirthDated,
    JoinPartyDate: member.JoinPartyDated,
    floating: Number(member.IntPassState) === FLOATING,
    FloatingOrgName,
    namesInflow: isSet(member.IsFlow) && !['', NO_INFLOW].includes(FloatingOrgName),
  }
}

type WorkingCopy = ReturnType<typeof workingCopy>

const checks = ({ TrueName, Gender, IDCard }: WorkingCopy): Checks => [
  [!TrueName.trim(), '姓名不能为空，请重填！'],
  [TrueName.trim().length < 2, '姓名不正确，请重填！'],
  [!Gender, '性别不能为空，请选择！'],
  [!IDCard, '身份证不能为空，请重填！'],
  [!isCardNo(IDCard), WRONG_IDENTITY],
]

/**
 * Translates the copy into the field names of the request. The inflow name is sent only if the
 * member is floating and `namesInflow` is set; a name of mere blanks is trimmed to '' and replaced
 * by `NO_INFLOW`.
 */
export const savedFields = (copy: WorkingCopy) => ({
  PartyMemberID: copy.PartyMemberID,
  PartyMemberName: copy.TrueName.trim(),
  IdCard: copy.IDCard,
  Mobile: copy.Mobile ?? '',
  BirthDay: copy.BirthDate,
  JoinPartyDate: copy.JoinPartyDate,
  JoinWorkDate: copy.JoinWorkDated,
  PoliticalID: copy.PoliticalID,
  Position: copy.Position,
  IsFlowMember: Number(copy.floating),
  InflowOrganizCode: '',
  InflowOganizName: (copy.floating && copy.namesInflow && copy.FloatingOrgName.trim()) || NO_INFLOW,
  GenderCode: copy.GenderCode,
  NationName: copy.NationName,
  NationCode: copy.NationCode,
})

/** What the service has deleted since is absent in its answer. */
const emptied = (copy: object) => Object.fromEntries(Object.keys(copy).map((name) => [name, undefined]))

/** A member's record while an administrator edits it. Nothing is sent before `modify`. */
export function useMemberEdit(guid: string) {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { MODIFY_PARTYMEMBER_API } = useMemberEndpoints()
  const getMember = useQuestion(guid)
  const { item: member, state } = useMember(guid, workingCopy)
  const entered = () => member.value && savedFields(member.value)
  let edited: ReturnType<typeof following> | undefined
  const markSaved = useUnsaved(() => [entered(), edited?.begun])
  // Each loaded copy gets its own `following`, since that is bound to one object. Marking comes
  // after, so that the new copy is the saved state.
  watch(member, (copy) => {
    edited = copy && following(copy, ['floating', 'namesInflow', 'FloatingOrgName'])
    markSaved()
  })

  const modify = useAction({
    checks,
    waiting: '修改中...',
    async send(tapped: WorkingCopy) {
      // The member may have got another phone meanwhile: the old one must not come back.
      const answer = await getMember()
      // Handed to `useAction` as the answer of the action, as the reply of the post would be, and
      // not toasted here.
      if (codeOf(answer) === UNKNOWN_CALLER) return answer
      const now = answer.ok ? memberIn(answer.body) : undefined
      // Without a fresh record nothing is posted, because the merge would have nothing to compare
      // the edits with.
      if (!now || !edited) return void win.toast(reasonOf(answer))
      // The member may have loaded again since the tap.
      const copy = member.value ?? tapped
      // The order of the spreads matters: every name of the copy is first set to `undefined`, then
      // the fresh values cover those that still exist. With A and B in the copy and only A = 1 in
      // the answer, the result is A = 1 and B = `undefined`.
      edited.follow({ ...emptied(copy), ...workingCopy(now) })
      edited.keepSent()
      // Set after the merge, so that the service's phone replaces whatever the copy held, and
      // before `savedFields` reads it.
      copy.Mobile = now.Mobile
      return postJson(MODIFY_PARTYMEMBER_API, { Token, ...savedFields(copy) })
    },
    done() {
      win.toast('修改成功')
      win.close()
    },
    failed: (text, reply) => win.toast(reply || text === MAY_HAVE_ARRIVED ? text : '修改党员信息失败'),
  })

  function modifyMobile(copy: WorkingCopy) {
    if (isSelf(copy)) return win.alert('暂不支持自己修改自己的号码！', '提示')
    if (bankTie(copy)) return win.alert(`${bankTie(copy)}，不能修改手机号码！`, '提示')
    // The phone page gets a snapshot as JSON: what is edited here afterwards doesn't reach it.
    win.open(PHONE_INPUT, { Mobile: copy.Mobile ?? '', MemberData: JSON.stringify(copy) })
  }

  async function modifyIDCard(copy: WorkingCopy) {
    if (bankTie(copy)) return win.alert(`${bankTie(copy)}，不能修改身份证号码！`, '提示')
    // A dismissed prompt is turned into '', which ends the change on the next line.
    const card = asIdentity((await win.prompt('', '修改身份证号', '请输入新的身份证号')) ?? '')
    if (!card || !member.value) return
    // A malformed number is still put into the copy after the toast, where the user sees it in
    // full; `checks` refuses it when the form is submitted.
    if (!isCardNo(card)) win.toast(WRONG_IDENTITY)
    // Not into `copy`: the member may have loaded again meanwhile.
    member.value.IDCard = member.value.shownCard = card
  }

  win.on(onDelete, () => win.close())
  win.on(onChangeMobile, (Mobile) => {
    // Unsaved edits keep the page open and only the phone is replaced. With none there is nothing
    // to lose, and the page closes.
    if (member.value && hasUnsaved(win)) member.value.Mobile = Mobile
    else win.close()
  })

  return { member, state, modify, modifyMobile, modifyIDCard }
}
