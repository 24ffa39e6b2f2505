/*
 * Leads a member through an identity check whose progress is held in step. The completed number
 * goes to the service, which answers with the candidates for two questions. The chosen answers are
 * then committed, and on success the user's own record is updated on a second service. That last
 * request starts from the done handler of the commit, so callers run just step_one and step_two.
 */
import { ref } from 'vue'
import { useAction } from '@/components/action'
import { asIdentity } from '@/core/checks'
import { decryptByAES } from '@/core/cipher'
import { getPartyMemberInfo, getSystemUrlEntityList, getUserEntity, updateUser } from '@/core/records'
import type { StateReply } from '@/core/replies'
import { useRequests } from '@/core/requests'
import { at } from '@/runtime/address'
import { useWindow } from '@/runtime/window'
import { PARTNER_VALIDATE, PARTNER_VALIDATE_COMMIT, useOwnerEndpoints } from './endpoints'
import { OWNER_TAB, ownerload } from './events'

export interface Choice {
  PartyMemberID: number
  TrueName: string
}

interface Questions {
  ManageMemberEntityList?: Choice[]
  MemberEntityList?: Choice[]
}

/** Lets members confirm their identity: the end of their identity number, and two questions about their branch. */
export function useIdentityCheck() {
  const win = useWindow()
  const { PARTNER_RECORD_URL } = useOwnerEndpoints()
  const { getWrapped } = useRequests()
  const Token = getUserEntity()?.Token
  const member = getPartyMemberInfo()
  const base = getSystemUrlEntityList()?.gudoapiurl ?? ''
  const name = member?.TrueName ?? ''
  const identityNumber = decryptByAES(member?.IDCard ?? '')
  // An 18-character number shows its first 14 characters, and the user types the other four.
  const shownPart = identityNumber.slice(0, -4)

  const step = ref<'number' | 'questions' | 'verified' | 'failed'>('number')
  const lastFour = ref('')
  /** As it is recorded, also when another x was typed than the one in it. */
  const typedNumber = () => {
    const typed = asIdentity(shownPart + lastFour.value)
    // Both sides go through asIdentity, so a mere difference in notation still sends the number
    // exactly as recorded.
    return typed === asIdentity(identityNumber) ? identityNumber : typed
  }
  const secretaries = ref<Choice[]>([])
  const members = ref<Choice[]>([])
  const secretary = ref<number>()
  const comrade = ref<number>()

  const step_one = useAction({
    checks: () => [
      [!lastFour.value, '请完善信息再继续'],
      [lastFour.value.length !== 4, '输入号码不完整'],
    ],
    waiting: '正在加载...',
    readsOnly: true,
    send: () =>
      getWrapped(at<StateReply<Questions>>(base, PARTNER_VALIDATE), {
        Token,
        PartyMemberName: name,
        IDCard: typedNumber(),
      }),
    // A list missing from the reply becomes empty, and the questions are shown either way.
    done({ EntityT }) {
      secretaries.value = EntityT?.ManageMemberEntityList ?? []
      members.value = EntityT?.MemberEntityList ?? []
      step.value = 'questions'
    },
  })

  const step_two = useAction({
    checks: () => [[!secretary.value || !comrade.value, '请完善选择答案后继续']],
    waiting: '',
    send: () =>
      getWrapped(at<StateReply>(base, PARTNER_VALIDATE_COMMIT), {
        Token,
        PartyMemberName: name,
        IDCard: identityNumber,
        CheckOrganizID: member?.OrganizID,
        CheckBranchSecretaryID: secretary.value,
        CheckPartyMemberID: comrade.value,
      }),
    done: () => change_valiadate.run(),
    // A reply from the service means the answers were refused, which ends the check. Without a
    // reply the step stays at the questions, so the user can submit again.
    failed(text, reply) {
      if (reply) step.value = 'failed'
      else win.toast(text)
    },
  })

  const change_valiadate = useAction({
    waiting: '',
    send: () => getWrapped(PARTNER_RECORD_URL, { Token, TrueName: name, IDCarde: identityNumber }),
    done() {
      // The stored record must change before the event fires, because the tab's listener reads
      // that record again.
      updateUser({ AppStatus: '1' })
      win.fire(OWNER_TAB, ownerload)
      step.value = 'verified'
    },
    // Unlike a failed commit, this ends the check even without a reply. The toast is shown just
    // for that case, as the text would otherwise be lost.
    failed(text, reply) {
      if (!reply) win.toast(text)
      step.value = 'failed'
    },
  })

  return {
    name,
    shownPart,
    step,
    lastFour,
    secretaries,
    members,
    secretary,
    comrade,
    step_one,
    step_two,
  }
}
