import { computed, reactive, ref } from 'vue'
import { useAction } from '@/components/action'
import { isSet } from '@/core/flags'
import { reasonOf } from '@/core/messages'
import { entityOf } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { settings } from '@/core/settings'
import { useWindow } from '@/runtime/window'
import { useCodeCheck } from '@/subjects/account/proof'
import { useMemberEndpoints } from '@/subjects/members/endpoints'
import type { PhoneCheck } from '@/subjects/members/records'
import {
  type CaseKind,
  NEW_MEMBER,
  type PendingPhoneVerification,
  saveCachePartyMember,
} from './pendingPhones'

export const isTaken = ({ Activation }: PhoneCheck) => isSet(Activation)

/** The fields of a phone check that later requests send. */
export const accountOf = (check: PhoneCheck) => ({
  RegionId: check.RegionId,
  OrganizCode: check.OrganizCode,
  MemberGuid: check.MemberGuid,
  ValidateMemberGuid: check.ValidateMemberGuid,
  ValidateMobileToken: check.ValidateToken,
})

/** Asks the user centre which account has a phone. Undefined after a failure, which the user has been told. */
export function usePhoneCheck(kind: CaseKind) {
  const win = useWindow()
  const { getWrapped, postJson } = useRequests()
  const { VERIFY_MOBILE_API } = useMemberEndpoints()

  return async function checkMobile(Mobile: string) {
    const fields = { Token: settings().tokens.USER_CENTER_TOKEN, Mobile }
    const answer = await (kind === NEW_MEMBER
      ? getWrapped(VERIFY_MOBILE_API, fields)
      : postJson(VERIFY_MOBILE_API, fields))
    const check = answer.ok ? entityOf(answer.body) : undefined
    if (!check) win.toast(reasonOf(answer))
    return check
  }
}

export type PhoneProof = ReturnType<typeof usePhoneProof>

/**
 * Verifies that the owner of a phone agrees: they read an SMS code out to the administrator.
 * `ProofFields` draws it. Once a code is sent, the verification is stored.
 */
export function usePhoneProof(kind: CaseKind, sent: () => unknown) {
  const win = useWindow()
  const { postJson } = useRequests()
  const { GET_VERIFY_MOBILE_API } = useMemberEndpoints()
  const checkCode = useCodeCheck()

  const pending = ref<PendingPhoneVerification>({ Mobile: '', NewMobile: '' })
  const validateCode = ref('')
  const codeSent = computed(() => pending.value.ValidateCodeToken !== undefined)

  const { run: getVerCode } = useAction({
    confirm: () => (codeSent.value ? ['验证码已经发送到该手机了，确定要重新发送验证码吗？'] : undefined),
    waiting: '',
    readsOnly: true,
    send: () =>
      postJson(GET_VERIFY_MOBILE_API, {
        Token: settings().tokens.USER_CENTER_TOKEN,
        Mobile: pending.value.NewMobile,
      }),
    async done({ ValidateToken }) {
      const asked = { ...pending.value, ValidateCodeToken: ValidateToken ?? '' }
      pending.value = asked
      await saveCachePartyMember(asked, kind)
      await sent()
    },
  })

  /** Whether the service accepts the typed code. If so, the loading indicator stays for the next request. */
  async function gotoVerificationCode() {
    const accepted = await checkCode(pending.value.NewMobile, validateCode.value)
    if (accepted) win.wait()
    return accepted
  }

  return reactive({ pending, validateCode, codeSent, getVerCode, gotoVerificationCode })
}
