/*
 * Runs the form for a new member from the first entry to the accepted request. The phone decides
 * the path: `showVreCode` starts as `UNVERIFIED`, and a check moves it to `FREE` or, if the number
 * is taken and the user agrees, to `NEEDS_CODE`, after which `proof` handles the SMS code. What
 * the check learns is kept in `proof.pending` and goes into the request. Draft and pending
 * verification are stored separately, and `reCoverCache` brings them together again.
 */
import { reactive, ref, watch } from 'vue'
import { type Checks, useAction, useOnce } from '@/components/action'
import { useUnsaved } from '@/components/unsaved'
import { isMorbileNumber } from '@/core/checks'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { userSecrets } from '@/core/userSecrets'
import { useWindow } from '@/runtime/window'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import { FLOATING, NO_INFLOW } from './constants'
import { NEW_MEMBER, getCachePartyMemberByPhoneNumber, removeCachePartyMemberByMobile } from './pendingPhones'
import { accountOf, isTaken, usePhoneCheck, usePhoneProof } from './phoneProof'

const TAG_CACHE_ADD_PARTYMEMBER = 'TAG_CACHE_ADD_PARTYMEMBER'

// What is known of the form's phone (`showVreCode`).
const UNVERIFIED = -1
const FREE = 0
export const NEEDS_CODE = 1

/**
 * `reEdit` assigns this object over the form, so a field left out here would survive the reset.
 * `PoliticalID` is compared with '' exactly, which lets an id of 0 count as chosen.
 */
const EMPTY = {
  PartyMemberName: '',
  IdCard: '',
  Mobile: '',
  JoinPartyDate: '',
  PoliticalID: '' as string | number,
  PoliticalFace: '',
  Position: '' as string | number,
  PositionName: '',
  NationName: '',
  NationCode: '' as string | number,
  GenderCode: '',
  Gender: '',
  IntPassState: 0,
  InflowOganizName: '',
  showVreCode: UNVERIFIED,
}

type NewMember = typeof EMPTY

export function newMemberChecks(form: Partial<NewMember>): Checks {
  const name = form.PartyMemberName?.trim() ?? ''
  const { Mobile = '', IdCard = '' } = form
  return [
    [!name, '姓名不能为空，请填写！'],
    [name.length < 2, '姓名不正确，请重填！'],
    [!form.Gender, '性别不能为空，请选择！'],
    [!form.NationName, '民族不能为空，请选择！'],
    [!Mobile, '手机号码不能为空，请填写！'],
    [!isMorbileNumber(Mobile), '手机号码有误，请重填！'],
    [!IdCard, '身份证不能为空，请填写！'],
    [![15, 18].includes(IdCard.length), '身份证有误，请重填！'],
    [form.PoliticalID === '', '政治面貌不能为空，请选择！'],
  ]
}

/** Adds a member to the branch. The form is stored when it is first sent, until the service has accepted it. */
export function useNewMember() {
  const win = useWindow()
  const { postJson } = useRequests()
  const { LOGIN_TOKEN: Token } = useServices()
  const { ADD_PARTYMEMBER_API_V2 } = useMemberEndpoints()
  const checkMobile = usePhoneCheck(NEW_MEMBER)

  const form = reactive({ ...EMPTY })
  const ready = ref(false)
  /** The form was restored: its phone can't be edited until the user starts again. */
  const restored = ref(false)

  // `showVreCode` is blanked, so that the outcome of a phone check doesn't count as an unsaved
  // change.
  const markKept = useUnsaved(() => ({ ...form, showVreCode: undefined }))
  function saveCache() {
    markKept()
    return userSecrets.set(TAG_CACHE_ADD_PARTYMEMBER, { ...form })
  }
  const proof = usePhoneProof(NEW_MEMBER, async () => {
    await saveCache()
    win.toast('获取验证码成功')
  })

  // What the service told of one phone must never be sent with another.
  watch(
    () => form.Mobile,
    (Mobile) => {
      // Runs synchronously, within the assignment of `Mobile` itself. Run later, it would wipe the
      // verification that `reCoverCache` or `clearPhone` has just put into `proof`.
      form.showVreCode = UNVERIFIED
      Object.assign(proof, { pending: { Mobile, NewMobile: Mobile }, validateCode: '' })
    },
    { flush: 'sync' },
  )

  async function reCoverCache() {
    const draft = await userSecrets.get<NewMember>(TAG_CACHE_ADD_PARTYMEMBER)
    // The phone is the key to the stored verification, so a draft without one isn't restored.
    if (!draft?.Mobile) return
    const pending = await getCachePartyMemberByPhoneNumber(draft.Mobile, NEW_MEMBER)
    // Assigning `Mobile` triggers the watcher, which resets `showVreCode` and `proof`. The draft's
    // own `showVreCode` survives because it follows `Mobile` in the order of `EMPTY`, and
    // `pending` because it is set further down.
    Object.assign(form, draft)
    // Without a stored verification nothing is known of the phone's account, so it is checked again.
    if (!pending) form.showVreCode = UNVERIFIED
    if (pending) proof.pending = pending
    restored.value = true
    markKept()
  }
  // `ready` is set even when restoring fails, so the form doesn't wait forever.
  void reCoverCache().finally(() => (ready.value = true))

  async function emptyCache() {
    userSecrets.remove(TAG_CACHE_ADD_PARTYMEMBER)
    // Needs the phone still in the form, as the verification is removed by it. `reEdit` therefore
    // calls this before it resets the fields.
    await removeCachePartyMemberByMobile(form.Mobile, NEW_MEMBER)
  }

  /** Checks the phone or its SMS code, as far as needed. True when the member can be sent. */
  async function clearPhone() {
    if (form.showVreCode === FREE) return true
    if (form.showVreCode === NEEDS_CODE) return proof.gotoVerificationCode()
    const { Mobile } = form
    const check = await checkMobile(Mobile)
    // The user may have changed the phone during the check; the answer then concerns the old
    // number and is dropped.
    if (!check || form.Mobile !== Mobile) return false
    proof.pending = { Mobile, NewMobile: Mobile, ...accountOf(check) }
    if (!isTaken(check)) {
      form.showVreCode = FREE
      return true
    }
    win.doneWaiting()
    const warning = `您输入的手机号${Mobile}已存在，请检查手机号是否有误，如无误需要验证码验证后才能添加，验证码将发送到你所填写的手机号。`
    // Agreeing only switches the form to `NEEDS_CODE`. This submit ends either way, and the next
    // one goes on to `proof.gotoVerificationCode`.
    if (await win.confirm(warning, '警告')) form.showVreCode = NEEDS_CODE
    return false
  }

  // A floating member with a blank branch name is sent with `NO_INFLOW`, and any other member with
  // ''. The `Validate` fields come from `proof`, so they belong to the phone now in the form.
  const getParams = () => ({
    Token,
    PartyMemberName: form.PartyMemberName.trim(),
    IdCard: form.IdCard,
    Mobile: form.Mobile,
    JoinPartyDate: form.JoinPartyDate,
    JoinWorkDate: '',
    PoliticalID: form.PoliticalID,
    Position: form.Position,
    NationName: form.NationName,
    NationCode: form.NationCode,
    GenderCode: Number(form.GenderCode),
    IsFlowMember: form.IntPassState,
    InflowOrganizCode: '',
    InflowOganizName: form.IntPassState === FLOATING ? form.InflowOganizName.trim() || NO_INFLOW : '',
    ValidateMobileToken: proof.pending.ValidateMobileToken,
    ValidateCodeToken: proof.pending.ValidateCodeToken ?? '',
    ValidateCode: proof.validateCode,
    ValidateRegionId: proof.pending.RegionId,
    ValidateOrganizCode: proof.pending.OrganizCode,
    ValidateMemberGuid: proof.pending.MemberGuid,
  })

  const submit = useAction({
    checks: () => newMemberChecks(form),
    waiting: '',
    lookIn: '支部成员列表',
    async send() {
      await saveCache()
      if (!(await clearPhone())) return undefined
      // Stored a second time because `clearPhone` may have changed `showVreCode`: a phone found
      // free was saved as -1 before the check and is saved as 0 now.
      await saveCache()
      return postJson(ADD_PARTYMEMBER_API_V2, getParams())
    },
    async done() {
      await emptyCache()
      win.toast('添加成功')
      win.close()
    },
    failed: (text, reply) => (reply ? win.toast(text) : win.alert('添加党员失败', '提示')),
  })

  const reEdit = useOnce(async () => {
    if (!(await win.confirm('确定要重新填写吗？重新填写将清除本页数据'))) return
    await emptyCache()
    // The watcher clears `proof` along with the phone, so it needs no reset of its own.
    Object.assign(form, EMPTY)
    restored.value = false
    markKept()
  })

  return { form, ready, restored, proof, submit, reEdit }
}
