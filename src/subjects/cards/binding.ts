/*
 * Runs the form that binds a card or a public account. A card takes two steps: the card data is
 * checked and a code requested, then the same data is sent again with the code. A public account
 * is bound in one step without a code. The member's record supplies the name and the branch, so
 * these are not typed in.
 */
import { computed, reactive, watch } from 'vue'
import { type Checks, useAction } from '@/components/action'
import { IdentityCodeValid } from '@/core/checks'
import { decryptByAES } from '@/core/cipher'
import { getPartyMemberInfo } from '@/core/records'
import { useRequests } from '@/core/requests'
import { useServices } from '@/core/services'
import { useWindow } from '@/runtime/window'
import { useBankCountdown } from './countdown'
import { useCardEndpoints } from './endpoints'
import { CARD_OVERVIEW, refresh } from './events'

/**
 * These texts are also compared with form.kind below, so they must be changed together.
 */
export const COLLECTION_KINDS = ['归集卡', '对公帐号']

/** Binds the branch's collection account or the member's payment card. Nothing of it is kept as a draft. */
export function useBinding(collection: boolean) {
  const win = useWindow()
  const { LOGIN_TOKEN: Token } = useServices()
  const { getWrapped } = useRequests()
  const api = useCardEndpoints()
  const countdown = useBankCountdown()

  const member = getPartyMemberInfo()
  const branch = { OrganizCode: member?.OrganizCode, OrganizName: member?.OrganizName }
  const form = reactive({
    kind: '归集卡',
    BankCard: '',
    IDCard: decryptByAES(member?.IDCard ?? ''),
    ValidateCode: '',
    PublicAccount: '',
    PublicAccountName: '',
  })
  const isPublic = computed(() => form.kind === '对公帐号')
  // Switching the kind empties the numbers and the account name, so nothing typed for one kind is
  // sent with the other. The identity number and the code stay.
  watch(isPublic, () => Object.assign(form, { BankCard: '', PublicAccount: '', PublicAccountName: '' }))
  // Keeps digits only: "6222 02a1" becomes "622202a1" without its letter and blank, 6222021.
  // Running after the page has updated makes the cleaned number a change of its own, which the
  // field then shows.
  watch(
    () => form.BankCard,
    (typed) => (form.BankCard = typed.replace(/\D/g, '')),
    { flush: 'post' },
  )

  // Built anew at each call, so checks and requests see the form as it is at that moment.
  const card = () => ({
    BankCard: form.BankCard,
    CardholderName: member?.TrueName,
    IDCard: form.IDCard.trim(),
  })
  const cardChecks = ({ BankCard, CardholderName, IDCard } = card()): Checks => [
    [!BankCard, `${collection ? '归集' : '个人'}卡号不能为空，请重填`],
    [!CardholderName, '姓名不能为空，请重填'],
    [!IDCard, '身份证不能为空，请重填'],
    [!IdentityCodeValid(IDCard), '身份证有误，请重填'],
  ]

  const getValidateCode = useAction({
    checks: () => cardChecks(),
    waiting: '发送验证码中...',
    send: () =>
      collection
        ? getWrapped(api.CARD_PARTY_GETCODE_API, { Token, ...branch, ...card() })
        : getWrapped(api.CARD_SELF_GETCODE_API, { Token, ...card() }),
    // The wait starts only once a code was granted; after a failure the user can ask again at
    // once.
    done() {
      win.toast('验证码获取成功！')
      countdown.start()
    },
  })

  const submit = useAction({
    checks: (): Checks =>
      isPublic.value
        ? [
            [!form.PublicAccount.trim(), '对公帐号不能为空，请重填'],
            [!form.PublicAccountName.trim(), '对公帐号名称不能为空，请重填'],
          ]
        : [...cardChecks(), [!form.ValidateCode.trim(), '验证码不能为空，请重填']],
    waiting: '绑定中...',
    // The public account returns early, with neither card data nor code. Both card requests share
    // the fields below and differ in address and BindType.
    send() {
      if (isPublic.value)
        return getWrapped(api.PUBLIC_COUNT_BIND_API, {
          Token,
          ...branch,
          PublicAccount: form.PublicAccount.trim(),
          PublicAccountName: form.PublicAccountName.trim(),
        })
      const fields = { Token, ...branch, ...card(), ValidateCode: form.ValidateCode.trim() }
      return collection
        ? getWrapped(api.CARD_PARTY_BIND_API, { ...fields, BindType: 1 })
        : getWrapped(api.CARD_SELF_BIND_API, fields)
    },
    // The card overview is told to refresh before this window closes.
    done() {
      win.toast('绑定成功')
      win.fire(CARD_OVERVIEW, refresh)
      win.close()
    },
  })

  return { member, form, isPublic, secondsLeft: countdown.secondsLeft, getValidateCode, submit }
}
