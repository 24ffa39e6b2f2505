import { computed, ref } from 'vue'
import { getUserEntity } from '@/core/records'
import { CLERK_ROLE, getRUTZRole, isPartyer } from '@/core/roles'
import { getShowPhone } from '@/core/texts'
import { useWindow } from '@/runtime/window'
import { isVisitor } from '@/subjects/account/session'
import { openSignIn } from '@/subjects/account/windows'
import { PERSONAL_CENTRE, ownerload } from './events'
import { freshPhoto } from './freshPhoto'
import { readMemberId } from './memberId'

function readOwner() {
  const record = getUserEntity()
  const user = record?.EntityT
  return {
    signedIn: !!user,
    visitor: isVisitor(record),
    photo: freshPhoto(user?.HeadPhotoUrl),
    name: user ? user.TrueName || user.LoginName || getShowPhone(user.Mobile) : '点击登录',
    isPartyer: isPartyer(),
    isSalesman: getRUTZRole() >= CLERK_ROLE,
  }
}

/** Who is signed in, as the tab "我" shows it. */
export function useOwner() {
  const win = useWindow()
  const owner = ref(readOwner())
  // Read only once: the card changes when the tab is built again.
  const memberId = readMemberId()
  win.on(ownerload, () => (owner.value = readOwner()))
  // The user's roles may have changed meanwhile. The photo isn't loaded again for that.
  win.onShown(() => (owner.value = { ...readOwner(), photo: owner.value.photo }))

  const badge = computed(() => (owner.value.isPartyer ? '党员' : owner.value.isSalesman ? '业务员' : ''))

  function openOwner() {
    if (!owner.value.signedIn) openSignIn(win)
    else if (!owner.value.visitor) win.open('owner/owner_personal_center', {}, { id: PERSONAL_CENTRE })
  }

  const showMemberId = () => win.fetchAndAsk(() => import('./MemberIdCard.vue'), { member: memberId })

  return { owner, badge, openOwner, showMemberId }
}
